import { getAudioContextClass } from '../audioContextClass'

const NOTES_HZ = [784, 988, 1319]
const NOTE_GAP = 0.14

function playNote(context: AudioContext, frequency: number, start: number) {
  const voice = context.createOscillator()
  const volume = context.createGain()
  voice.type = 'triangle'
  voice.frequency.value = frequency
  volume.gain.setValueAtTime(0, start)
  volume.gain.linearRampToValueAtTime(0.45, start + 0.015)
  volume.gain.exponentialRampToValueAtTime(0.001, start + 0.45)
  voice.connect(volume).connect(context.destination)
  voice.start(start)
  voice.stop(start + 0.5)
}

/** Three rising notes. Silent where the browser holds sound back until somebody has touched the page. */
export function playNotificationChime() {
  try {
    const Context = getAudioContextClass()
    if (!Context) return
    const context = new Context()
    NOTES_HZ.forEach((frequency, place) =>
      playNote(context, frequency, context.currentTime + NOTE_GAP * place),
    )
    setTimeout(() => context.close().catch(() => {}), 1200)
  } catch {
    // Without sound the badge still counts.
  }
}
