const OWN_MACHINE = ['localhost', '127.0.0.1'];
const FOR_THE_SYSTEM = ['http:', 'https:', 'mailto:', 'tel:', 'sms:'];

/** Whether an address may load inside the program's windows. */
export function isInternal(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const { protocol, hostname } = new URL(address);
  return protocol === 'app:' || (isWebScheme(protocol) && OWN_MACHINE.includes(hostname));
}

/** Whether the operating system may be asked to open it. Other schemes start programs. */
export function isForTheSystem(address: string): boolean {
  return URL.canParse(address) && FOR_THE_SYSTEM.includes(new URL(address).protocol);
}

/** Whether it is a page of the web, for a browser. */
export function isWebAddress(address: unknown): address is string {
  return typeof address === 'string' && URL.canParse(address) && isWebScheme(new URL(address).protocol);
}

/** Whether a page is our own: of the bundle, or of the server that a developer named. */
export function isOwnPage(address: string, developmentAddress?: string): boolean {
  if (!URL.canParse(address)) return false;
  const { protocol, origin } = new URL(address);
  return protocol === 'app:' || (developmentAddress !== undefined && origin === new URL(developmentAddress).origin);
}

function isWebScheme(protocol: string): boolean {
  return protocol === 'http:' || protocol === 'https:';
}
