const OWN_MACHINE = ['localhost', '127.0.0.1'];
const FOR_THE_SYSTEM = ['http:', 'https:', 'mailto:', 'tel:'];

/** Whether an address may load inside the program's windows. */
export function isInternal(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const url = new URL(address);
  return url.protocol === 'app:' || (/^https?:$/.test(url.protocol) && OWN_MACHINE.includes(url.hostname));
}

/** Whether the operating system may be asked to open it. Other schemes start programs. */
export function isForTheSystem(address: string): boolean {
  return URL.canParse(address) && FOR_THE_SYSTEM.includes(new URL(address).protocol);
}
