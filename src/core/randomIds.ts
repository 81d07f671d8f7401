const hexadecimal = (byte: number) => byte.toString(16).padStart(2, '0')

function randomId() {
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  bytes[6] = (bytes[6]! & 0x0f) | 0x40
  bytes[8] = (bytes[8]! & 0x3f) | 0x80
  const [, ...parts] = /^(.{8})(.{4})(.{4})(.{4})(.{12})$/.exec([...bytes].map(hexadecimal).join(''))!
  return parts.join('-') as ReturnType<Crypto['randomUUID']>
}

// Browsers offer it to secure addresses only, and a phone may well open the application at a plain one of the site's own
// network. Without it nobody there could register a signature or plan a task.
crypto.randomUUID ??= randomId
