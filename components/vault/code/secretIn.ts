import { TOTP, URI } from 'otpauth';

/** The secret alone of an `otpauth:` address, which many sites give out in its place. Any other text stays as it is. */
export function secretIn(text: string): string {
  try {
    const code = URI.parse(text.trim());
    const isUsual = code instanceof TOTP && code.algorithm === 'SHA1' && code.digits === 6 && code.period === 30;
    return isUsual ? code.secret.base32 : text;
  } catch {
    return text;
  }
}
