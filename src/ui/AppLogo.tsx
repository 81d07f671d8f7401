import logo from './logo.svg'

export function AppLogo({ size = 40 }: { size?: number }) {
  return <img src={logo} alt="NORVA" width={size} height={size} style={{ objectFit: 'contain' }} />
}
