import { Secret, TOTP } from 'otpauth';

const PERIOD_S = 30;

/**
 * What an authenticator shows for a Base32 secret at a moment, in milliseconds since 1970. None for any other text. Sites
 * write a secret in groups, with blanks or hyphens between them.
 */
export function generateCode(secret: string, moment: number): string | undefined {
  const text = secret.replace(/[\s\p{Dash_Punctuation}]/gu, '');
  if (!/^[A-Z2-7]{2,}=*$/i.test(text)) return undefined;
  return TOTP.generate({ secret: Secret.fromBase32(text), period: PERIOD_S, timestamp: moment });
}

/** For how many seconds the code of that moment still holds: 30 down to 1. */
export function secondsLeft(moment: number): number {
  return PERIOD_S - (Math.floor(moment / 1000) % PERIOD_S);
}
