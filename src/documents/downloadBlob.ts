/** Has the browser save a file under this name. */
export function downloadBlob(file: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = name
  link.click()
  // The download has to begin first.
  setTimeout(() => URL.revokeObjectURL(link.href), 1000)
}
