import { expect } from 'vitest'
import { ASSET_STATUSES, type AssetStatus, mayBeUsed } from '@/assets/assetRecords'
import { currentCertificates } from '@/assets/certificates'
import { labelToneForStatus } from '@/assets/labelTone'
import { INCIDENT_CLASSIFICATIONS, isAlwaysSerious } from '@/hse/incidentRecords'
import {
  FINISHED_PERMIT_STATES,
  isLive,
  isWorking,
  LIVE_STATES,
  type PermitLine,
} from '@/permits/permitRecords'
import { REGISTER_GROUPS } from '@/permits/registerGroups'
import { riskLevel } from '@/planning/riskAssessments/riskLevels'
import permitTexts from '../../src/locales/en/permits.json' with { type: 'json' }
import { test } from './demonstration.ts'

// Rules that the application judges by as well as the database, so that nobody reads one thing and is told another.

const STATUSES = [...LIVE_STATES, ...FINISHED_PERMIT_STATES]

test('work goes on, and a permit is open, in the same statuses', async ({ database: { postgres } }) => {
  const { rows } = await postgres.query(
    `select status, private.is_working(status) as works, private.is_live(status) as is_open from unnest($1::text[]) status`,
    [STATUSES],
  )
  expect(rows).toEqual(
    STATUSES.map((status) => ({ status, works: isWorking(status), is_open: isLive(status) })),
  )
})

test('the same permits end within an hour', async ({ database: { postgres }, setClock }) => {
  setClock('2030-03-10T12:00:00Z')
  const { rows } = await postgres.query<PermitLine & { endsSoon: boolean }>(
    `select permit.status, valid_to::text as "validTo", max_active_until::text as "maxActiveUntil",
       private.ends_soon(permit) as "endsSoon"
     from unnest($1::text[]) status, unnest('{-1, 59, 60}'::int[]) planned, unnest('{null, 59, 60}'::int[]) longest,
       jsonb_populate_record(null::safety_permits, jsonb_build_object(
         'status', status, 'valid_to', now() + planned * interval '1 minute',
         'max_active_until', now() + longest * interval '1 minute'
       )) permit`,
    [STATUSES],
  )
  expect(rows).toEqual(rows.map((row) => ({ ...row, endsSoon: REGISTER_GROUPS.expiring(row, Date.now()) })))
})

test('a risk is as great on the screen as in the record', async ({ database: { postgres } }) => {
  const { rows } = await postgres.query<{ severity: number; likelihood: number; level: string }>(
    `select severity, likelihood, private.risk_level(severity, likelihood) as level
     from generate_series(1, 5) severity cross join generate_series(0, 5) likelihood`,
  )
  expect(rows).toEqual(
    rows.map(({ severity, likelihood }) => ({
      severity,
      likelihood,
      level: riskLevel(severity, likelihood),
    })),
  )
})

test('the authority has to hear of the same classes of incidents', async ({ database: { postgres } }) => {
  const { rows } = await postgres.query(
    'select class, private.is_always_serious(class) as serious from unnest($1::text[]) class',
    [INCIDENT_CLASSIFICATIONS],
  )
  expect(rows).toEqual(
    INCIDENT_CLASSIFICATIONS.map((name) => ({ class: name, serious: isAlwaysSerious(name) })),
  )
})

test('the same machines may be used, and the label of any other says stop', async ({
  database: { postgres },
}) => {
  const { rows } = await postgres.query<{ status: AssetStatus; usable: boolean }>(
    'select status, private.may_be_used(status) as usable from unnest($1::text[]) status',
    [ASSET_STATUSES],
  )
  const tones = (usable: boolean) =>
    Object.fromEntries(
      rows.filter((row) => row.usable === usable).map(({ status }) => [status, labelToneForStatus(status)]),
    )
  expect(tones(true)).toEqual({ AVAILABLE: 'ok', INSPECTION_DUE: 'attention' })
  expect(ASSET_STATUSES.filter(mayBeUsed)).toEqual(Object.keys(tones(true)))
  // Whoever repairs or retires a machine has put it aside.
  const { UNDER_MAINTENANCE: _, RETIRED: __, ...forbidden } = tones(false)
  expect(new Set(Object.values(forbidden))).toEqual(new Set(['stop']))
})

test('of several certificates of one kind the same one counts', async ({ database: { postgres } }) => {
  await postgres.exec(`
    insert into safety_equipment_certificates (organization_id, equipment_id, certificate_type, issued_at, created_at, expires_at)
    select organization_id, id, kind, certificate.issued_at, certificate.created_at, expires_at
    from (select * from safety_equipment limit 1) asset, (values
      ('Load test', '2030-02-01'::date, '2030-01-01T08:00Z'::timestamptz, '2031-01-01'::date),
      ('Load-Test', '2030-01-01', '2030-03-01T08:00Z', null),
      ('Ropes', null, '2030-03-02T08:00Z', null),
      ('Ropes', '2030-03-01', '2030-04-01T08:00Z', null),
      -- An old paper that somebody files later.
      ('Hook', null, '2030-03-02T08:00Z', '2029-01-01'),
      ('Hook', '2029-03-01', '2029-03-01T08:00Z', '2031-01-01'),
      ('Brakes', '2030-03-01', '2030-03-01T08:00Z', null),
      ('Brakes', '2030-03-01', '2030-03-01T09:00Z', null),
      ('شهادة اختبار 2', '2030-03-01', '2030-03-01T08:00Z', null),
      ('شهاده  إختبار٢', '2030-04-01', '2030-03-01T08:00Z', null)
    ) certificate (kind, issued_at, created_at, expires_at)`)
  const { rows } = await postgres.query<
    Parameters<typeof currentCertificates>[0][number] & { id: string; counts: boolean }
  >(`
    select certificate.id, certificate.equipment_id as "equipmentId", certificate.certificate_type as "certificateType",
      certificate.issued_at::text as "issuedAt", certificate.expires_at::text as "expiresAt", to_json(certificate.created_at) #>> '{}' as "createdAt",
      current.id is not null as counts
    from safety_equipment_certificates certificate left join private.current_certificates current using (id)
    order by certificate.created_at`)
  const shown = currentCertificates(rows)
  expect(rows.filter((row) => row.counts !== shown.has(row))).toEqual([])
  expect(rows.filter(({ counts }) => !counts).length).toBeGreaterThan(2)
})

test('each warning of a permit has its text and its place in the order', async ({
  database: { postgres },
}) => {
  const { rows } = await postgres.query<{ code: string }>('select unnest(private.warning_codes()) as code')
  const { title: _, ...texts } = permitTexts.warnings
  // One is no warning but parts them, and what is known of a place has a list of its own.
  expect([...Object.keys(texts), 'KNOWN_PLACES', 'MINOR'].toSorted()).toEqual(
    rows.map(({ code }) => code).toSorted(),
  )
})
