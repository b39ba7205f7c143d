/*
 * Syncs one demo invoice twice, then cuts the connection and expects a refusal with its reason.
 */
import { expect, it } from 'vitest';
import { change } from '../../rows.ts';
import { signIn } from '../../signIn.ts';
import { startSandbox } from '../../startSandbox.ts';

it('puts an invoice into QuickBooks once, and says why it cannot', async () => {
  const server = await startSandbox();
  const mara = await signIn(server, 1);
  const sync = 'POST quickbooks/sync-invoice/1001';
  expect(await mara(sync, { mode: 'timer' })).toMatchObject({ quickbooks_invoice_id: 'I-885' });
  // The same id comes back although the mode differs: an invoice that has one keeps it.
  expect(await mara(sync, { mode: 'task' })).toMatchObject({ quickbooks_invoice_id: 'I-885' });
  const { quickbooks } = server.records;
  change(quickbooks, quickbooks[0]!, { connected_at: null });
  expect(await mara(sync)).toMatchObject({ http: 409, message: 'Connect QuickBooks in the settings first.' });
  await server.close();
});
