type AudioContextClass = typeof AudioContext

/** What makes sound, under its older name too; nothing where there is none. */
export const getAudioContextClass = (): AudioContextClass | undefined =>
  window.AudioContext ?? (window as { webkitAudioContext?: AudioContextClass }).webkitAudioContext
