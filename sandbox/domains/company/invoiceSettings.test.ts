import { afterEach, beforeEach, expect, it } from 'vitest';
import { AGENCY, SECOND_COMPANY } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  server = await startSandbox();
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const settings = `PUT companies/${AGENCY}/invoice-settings`;
const logo = `PUT companies/${AGENCY}/logo`;

it('names the company on its invoices as its owner wants it, and keeps what was not sent', async () => {
  await mara(settings, { fullname: ' Mara L. ', phone: '', legal_name: '' });
  await mara(logo, { logo: 'demo/pin-colours.png' });
  expect(await mara('GET invoice/1001')).toMatchObject({
    account: {
      legal_name: 'Northlight Studio',
      fullname: 'Mara L.',
      phone: null,
      city: 'Easthaven',
      logo: 'demo/pin-colours.png',
    },
  });
});

it.each([
  ['a member', 4, settings, {}, 403],
  ['the owner of another company', 1, `PUT companies/${SECOND_COMPANY}/invoice-settings`, {}, 404],
  ['a file that is no picture', 1, logo, { logo: 'demo/trails-2026.csv' }, 422],
  ['a picture that nobody has stored', 1, logo, { logo: 'demo/none.png' }, 422],
])('refuses %s', async (_, user, request, sent, http) => {
  expect(await (await signIn(server, user))(request, sent)).toMatchObject({ http });
});

it('lets pages of another origin draw the logo', async () => {
  const headers = { origin: 'http://localhost:5173' };
  const picture = await fetch(`${server.url}/files/${server.records.companies[0]!.logo}`, { headers });
  expect(picture.headers.get('content-type')).toBe('image/png');
  expect(picture.headers.get('access-control-allow-origin')).toBe(headers.origin);
});
