import { getAudioContextClass } from '../audioContextClass'

const LOUDNESS = 0.9
/** The pitch sweeps this far up and down around the middle, once in about 2.6 seconds. */
const SWEEP = { hertz: 0.38, reach: 430, middle: 1050 }

const VOICES = [
  { type: 'sawtooth', detune: 0, level: 0.5 },
  { type: 'square', detune: 7, level: 0.28 },
] as const

/** A sweeping siren of two voices. */
export class EmergencySiren {
  private context: AudioContext | null = null
  private oscillators: OscillatorNode[] = []

  /** Told when the device silences the siren, as a phone does that sleeps, and when it sounds again. */
  onChange?: (isHeard: boolean) => void

  /** Answers whether it can be heard: browsers hold sound back until somebody has touched the page. */
  async start(): Promise<boolean> {
    if (this.context) return this.context.state === 'running'
    const Context = getAudioContextClass()
    if (!Context) return false
    try {
      const context = new Context()
      this.context = context
      this.build(context)
      context.addEventListener('statechange', () => {
        if (this.context === context) this.onChange?.(context.state === 'running')
      })
    } catch {
      return false
    }
    return this.unlock()
  }

  /** For a press on the page, after which sound is allowed. */
  async unlock(): Promise<boolean> {
    // A device whose sound fails closes what has sounded on it.
    if (this.context?.state === 'closed') this.stop()
    const { context } = this
    if (!context) return this.start()
    if (context.state !== 'running') await Promise.race([context.resume().catch(() => {}), soon()])
    return context.state === 'running'
  }

  stop() {
    for (const oscillator of this.oscillators) {
      try {
        oscillator.stop()
      } catch {
        // Was never started.
      }
    }
    this.oscillators = []
    this.context?.close().catch(() => {})
    this.context = null
  }

  private build(context: AudioContext) {
    const volume = context.createGain()
    volume.gain.value = LOUDNESS
    volume.connect(context.createDynamicsCompressor()).connect(context.destination)

    const sweep = context.createOscillator()
    const reach = context.createGain()
    sweep.type = 'triangle'
    sweep.frequency.value = SWEEP.hertz
    reach.gain.value = SWEEP.reach
    sweep.connect(reach)

    const voices = VOICES.map(({ type, detune, level }) => {
      const voice = context.createOscillator()
      const share = context.createGain()
      voice.type = type
      voice.frequency.value = SWEEP.middle
      voice.detune.value = detune
      share.gain.value = level
      reach.connect(voice.frequency)
      voice.connect(share).connect(volume)
      return voice
    })
    this.oscillators = [...voices, sweep]
    for (const oscillator of this.oscillators) oscillator.start()
  }
}

/** Where sound is held back, resuming never answers. */
const soon = () => new Promise((resolve) => setTimeout(resolve, 300))
