/*
 * Turns the id of the newest emergency into a siren that runs or stays silent. The id and the
 * muted id together give isSounding, and a change of it starts or stops the sound. Whether the
 * siren is heard comes back through start, onChange and unlock, and ends up in soundBlocked.
 */
import { useEffect, useRef, useState } from 'react'
import { EmergencySiren } from './EmergencySiren'

/** Sounds for as long as there is a newest emergency, until it is muted. Another emergency sounds again. */
export function useSiren(newestId: string | undefined) {
  const siren = useRef(new EmergencySiren())
  const [mutedFor, setMutedFor] = useState<string>()
  const [soundBlocked, setSoundBlocked] = useState(false)
  // Muting keeps the id and not a flag: muted for 'e1', a newest id of 'e2' no longer matches, so
  // the siren starts again.
  const isMuted = newestId !== undefined && mutedFor === newestId
  const isSounding = newestId !== undefined && !isMuted

  useEffect(() => {
    const sound = siren.current
    // start may answer after the cleanup has run; the flag drops that late answer.
    let isCurrent = true
    if (!isSounding) return undefined
    sound.onChange = (isHeard) => setSoundBlocked(!isHeard)
    void sound.start().then((isHeard) => isCurrent && setSoundBlocked(!isHeard))
    return () => {
      isCurrent = false
      sound.stop()
    }
  }, [isSounding])

  return {
    isMuted,
    soundBlocked: soundBlocked && isSounding,
    setMuted: (muted: boolean) => setMutedFor(muted ? newestId : undefined),
    async unlock() {
      if (isSounding) setSoundBlocked(!(await siren.current.unlock()))
    },
  }
}
