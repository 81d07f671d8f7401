const QR_TOKEN_PATTERN = /(?:^|\/qr\/)([0-9a-f]{32})(?=$|[/?#])/i

/** As a printed permit has it. */
const PERMIT_PATTERN = /\/permits\?focus=[0-9a-f-]{36}$/

/** The page to which a QR code leads: by its token, alone or in an address, or by the address of a permit. */
export function pageIn(code: string) {
  const text = code.trim()
  const token = QR_TOKEN_PATTERN.exec(text)?.[1]
  return token ? `/qr/${token.toLowerCase()}` : PERMIT_PATTERN.exec(text)?.[0]
}
