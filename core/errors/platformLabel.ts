import { settings } from '../settings.ts';

/** The first that fits counts: most browsers also name those they descend from. */
const BROWSERS = [
  ['Edge', /Edg\/(\d+)/],
  ['Opera', /OPR\/(\d+)/],
  ['Firefox', /Firefox\/(\d+)/],
  ['Chrome', /Chrome\/(\d+)/],
  ['Safari', /Version\/(\d+).*Safari/],
] as const;

const SYSTEMS = [
  ['Windows', /Windows/],
  ['iOS', /iPhone|iPad|iPod/],
  ['Android', /Android/],
  ['macOS', /Mac OS X/],
  ['Linux', /Linux/],
] as const;

/** What a report says of the program, as in "desktop v1.4.0 build 2026.08.30.0055 · Chrome 120 on macOS". */
export function platformLabel(desktopVersion = ''): string {
  const { userAgent } = navigator;
  const browser = BROWSERS.map(([name, pattern]) => {
    const version = pattern.exec(userAgent)?.[1];
    return version && `${name} ${version}`;
  }).find(Boolean);
  const system = SYSTEMS.find(([, pattern]) => pattern.test(userAgent))?.[0];
  const where = [browser, system].filter(Boolean).join(' on ');
  return [
    desktopVersion ? `desktop v${desktopVersion}` : 'desktop',
    settings.BUILD_ID && `build ${settings.BUILD_ID}`,
    where && `· ${where}`,
  ]
    .filter(Boolean)
    .join(' ');
}
