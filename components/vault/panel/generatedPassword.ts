/** The password in the form of a login, with those that a site may still ask for. */
export interface Passwords {
  readonly password: string;
  /** The last one that was generated here; empty until then. */
  readonly generated: string;
  /** What stood here before. What was generated and never copied is in use nowhere, and left out. */
  readonly former: readonly string[];
}

export const openPasswords = (password: string): Passwords => ({ password, generated: '', former: keep([], password) });

/** Puts a generated password in the place of the present one. */
export function replacePassword({ password, generated, former }: Passwords, next: string): Passwords {
  return { password: next, generated: next, former: password === generated ? former : keep(former, password) };
}

/** Whoever copies a password has given it to a site. */
export const keepCopied = ({ password, former }: Passwords) => ({ former: keep(former, password) });

const keep = (former: readonly string[], password: string) =>
  password && !former.includes(password) ? [...former, password] : former;
