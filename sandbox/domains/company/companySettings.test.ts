import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Invoice, InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import { testClock } from '../../clock.ts';
import { clientId, who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { newTimer } from '../time/newTimer.ts';

let server: Sandbox;
let owners: readonly Ask[];
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-09-05 12:00:00Z') });
  owners = [await signIn(server, 1), await signIn(server, 2)];
});
afterEach(() => server.close());

/** Its hours cost $140, and until July $130. */
const client = clientId(1);
const AUGUST = { start: '2026-08-01', end: '2026-08-31' };
const REPORTS: readonly (readonly [request: string, sent?: object])[] = [
  ['POST invoiceable-timers', { ...AUGUST, client: [client] }],
  ['POST payable-timers', AUGUST],
  ['GET invoices/batch/preview', { from: AUGUST.start, to: AUGUST.end }],
  ['GET reports/profit-per-project', { from: AUGUST.start, to: AUGUST.end }],
  ['GET finances/this-month', { month: '2026-08' }],
  ['GET contracts', { month: '2026-08' }],
  ['GET days'],
];

it('owners in Tokyo and New York count the same days and cents, also for AI-assisted time', async () => {
  const { records } = server;
  const place = (id: number, timezone: string) =>
    change(
      records.companyUsers,
      records.companyUsers.find((row) => row.id === id)!,
      { timezone },
    );
  place(who.mara, 'Asia/Tokyo');
  place(who.priya, 'America/New_York');
  const track = (id: number, report_at: string, hours: number, is_ai_assisted = false) => ({
    ...newTimer(id, who.theo, report_at),
    client_id: client,
    duration: hours * 3600,
    is_ai_assisted,
  });
  records.timers = [
    track(1, '2026-08-01 03:59:59', 1, true), // still July in New York
    track(2, '2026-08-01 04:00:00', 0.75, true),
    track(3, '2026-09-01 03:59:59', 1.25), // still August
    track(4, '2026-09-01 04:00:00', 1),
    { ...track(5, '2026-08-20 12:00:00', 2, true), client_rate: 90 }, // agreed for this timer alone
  ];
  const [mara] = owners as [Ask];
  const set = (settings: object) => mara('PUT company-settings', { settings });
  await set({ timezone: 'America/New_York', ai_time_multiplier: 0.5 });

  for (const [request, sent] of REPORTS) {
    const [inTokyo, inNewYork] = await Promise.all(owners.map((ask) => ask(request, { ...sent })));
    expect(inTokyo, request).toMatchObject({ http: 200 });
    expect(inTokyo, request).toEqual(inNewYork);
  }
  const { timers } = await mara<{ timers: Timer[] }>(...(REPORTS[0] as [string, object] as Parameters<Ask>));
  const tracked = timers.filter(({ is_item }) => !is_item);
  expect(tracked.map(({ id, client_rate }) => [id, client_rate])).toEqual([
    [3, 140],
    [5, 90],
    [2, 70],
  ]);

  const { invoice_id } = await mara<{ invoice_id: InvoiceNumber }>('POST get_invoice_id');
  await mara('POST invoice/create', { client, invoice_id, timers: [2, 3, 5], ...AUGUST });
  const billed = () => mara<{ invoice: Invoice; timers: InvoiceLine[] }>(`GET invoice/${invoice_id}`);
  const before = await billed();
  expect(before.invoice.total).toBe(0.75 * 70 + 1.25 * 140 + 2 * 90);
  await set({ ai_time_multiplier: 3 });
  expect(await billed()).toEqual(before);
  expect(await mara('GET timer/1')).toMatchObject({ default_client_rate: 3 * 130 });
});
