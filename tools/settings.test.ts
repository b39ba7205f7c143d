import { expect, test } from 'vitest';
import { settingsFromEnvironment } from './settings.ts';

test.each([
  [{}, ['/tallowmere-api-socket-server', '', '/files']],
  [
    { API_BASE: 'https://api.test' },
    ['https://api.test/tallowmere-api-socket-server', 'https://api.test', 'https://api.test/files'],
  ],
  [
    { API_BASE: 'https://api.test', WEB_BASE: 'https://web.test', CHAT_FILES_BASE: 'https://files.test' },
    ['https://api.test/tallowmere-api-socket-server', 'https://web.test', 'https://files.test'],
  ],
])('with %j the server of all else is the backend, or the page’s own', (env, addresses) => {
  const { SOCKET_BASE, WEB_BASE, CHAT_FILES_BASE } = settingsFromEnvironment(env);
  expect([SOCKET_BASE, WEB_BASE, CHAT_FILES_BASE]).toEqual(addresses);
});
