// The installers of the desktop program. `npm run package` builds what goes into them, then calls electron-builder.
const { UPDATE_FEED, API_BASE, WEB_BASE = API_BASE } = process.env;
const ICONS = 'desktop/host/resources';

/** On this machine alone, tests may do without encryption. */
const SAFE_FEED = /^(https:\/\/|http:\/\/(localhost|127\.0\.0\.1)(:\d+)?(\/|$))/i;
if (UPDATE_FEED && !SAFE_FEED.test(UPDATE_FEED)) {
  throw new Error(`UPDATE_FEED must begin with https://, else others could send people a program: ${UPDATE_FEED}`);
}

/** Under this name it keeps people's settings and sign-ins. */
const productName = 'Tallowmere';

export default {
  appId: 'com.tallowmere.desktop',
  productName,
  directories: { app: 'dist/desktop', output: 'dist/packages', buildResources: ICONS },
  extraMetadata: { productName, author: { name: productName }, homepage: WEB_BASE, desktopName: 'tallowmere.desktop' },
  // The coding agent starts the task tools as a program of their own, and people read the licences: both stay outside the
  // archive.
  files: ['**/*', '!claude-mcp', '!app/licences', '!resources/icon.{icns,ico}'],
  extraResources: [
    { from: 'dist/desktop/claude-mcp', to: 'claude-mcp' },
    { from: 'dist/desktop/app/licences', to: 'licences' },
  ],
  beforeBuild: () => false, // what the program needs is built into its files: no packages are added
  protocols: [{ name: 'Tallowmere', schemes: ['tallowmere'] }],
  // Without an address the program looks for no updates.
  publish: UPDATE_FEED ? { provider: 'generic', url: UPDATE_FEED } : null,
  linux: {
    target: ['AppImage', 'deb'],
    executableArgs: [], // else the AppImage's menu entry switches the sandbox off
    icon: `${ICONS}/icon.png`,
    category: 'Office',
    maintainer: 'Tallowmere',
  },
  mac: {
    target: ['dmg', 'zip'].map((target) => ({ target, arch: ['arm64', 'x64'] })), // updates need the zip
    icon: `${ICONS}/icon.icns`,
    category: 'public.app-category.business',
  },
  win: {
    appId: 'Tallowmere', // as the program names itself to Windows, which shows its notifications only then
    target: ['nsis'],
    icon: `${ICONS}/icon.ico`,
  },
};
