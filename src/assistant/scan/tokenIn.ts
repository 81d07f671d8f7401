const QR_TOKEN_PATTERN = /(?:^|\/qr\/)([0-9a-f]{32})(?=$|[/?#])/i

/** The token in what a QR code says: alone, or in the address of its page. */
export const tokenIn = (text: string) => QR_TOKEN_PATTERN.exec(text.trim())?.[1]?.toLowerCase() ?? null
