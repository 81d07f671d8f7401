export interface ToolboxAttendance {
  id: string
  /** None for people who are not registered. */
  workerId: string | null
  attendeeName: string
  employerName: string | null
  method: 'SIGNATURE' | 'QR' | 'NAME'
  recordedAt: string
  signaturePath: string | null
}

export interface ToolboxTalk {
  id: string
  projectId: string | null
  topic: string
  notes: string | null
  activityKeys: string[]
  conductedAt: string
  conductedBy: string
  createdAt: string
  /** A closed one takes no more names. */
  status: 'OPEN' | 'CLOSED'
  attendance: ToolboxAttendance[]
}

/** How a talk is read, with its attendance in the order in which people came. */
export const TALK_COLUMNS = `id, projectId:project_id, topic, notes, activityKeys:activity_keys, conductedAt:conducted_at,
  conductedBy:conducted_by, createdAt:created_at, status, attendance:safety_toolbox_attendance(
    id, workerId:worker_id, attendeeName:attendee_name, employerName:employer_name, method, recordedAt:recorded_at,
    signature:safety_evidence(file_url)
  )`

export interface TalkRow extends Omit<ToolboxTalk, 'attendance'> {
  attendance: (Omit<ToolboxAttendance, 'signaturePath'> & { signature: { file_url: string } | null })[]
}

export const toTalk = ({ attendance, ...talk }: TalkRow): ToolboxTalk => ({
  ...talk,
  attendance: attendance.map(({ signature, ...attendee }) => ({
    ...attendee,
    signaturePath: signature?.file_url ?? null,
  })),
})
