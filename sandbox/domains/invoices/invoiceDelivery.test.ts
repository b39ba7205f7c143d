/*
 * Takes one invoice mail from upload to reading: a PDF is stored, invoices of three statuses are
 * sent through the signed-in owner, and the link in the mail is then followed. Requests go over
 * the server, while the expectations look straight into its `records`, which the test also changes
 * to set up its timers. The order matters: the refusals come first so that the mail count can
 * prove that nothing went out.
 */
import { expect, it } from 'vitest';
import { change } from '../../rows.ts';
import { signIn } from '../../signIn.ts';
import { startSandbox } from '../../startSandbox.ts';

it('mails an invoice with a link that opens it; only an open one becomes "sent", and none that is voided goes out', async () => {
  const server = await startSandbox();
  const mara = await signIn(server, 1);
  const { records } = server;
  const mail = {
    clientEmail: 'pay@kestrel.test',
    ccedEmails: ['a@demo.test'],
    subject: 'Hours',
    senderName: 'Mara',
    bodyText: '<style>p {}</style><p>Hi &amp; bye</p>',
  };
  const form = new FormData();
  form.append('files', new File(['%PDF-'], 'Invoice 1001.pdf'));
  const stored = await fetch(`${server.url}/tallowmere-api-socket-server/invoice-upload`, {
    method: 'POST',
    body: form,
  });
  const files = (await stored.json()) as { file_path: string }[];
  const send = (number: string, more: object = {}) =>
    mara(`POST invoices/${number}/send`, { ...mail, fileName: files[0]!.file_path, ...more });
  // Takes the first invoice of that status from company 101, so the records must hold at least one
  // of each.
  const numberOf = (status: string) =>
    records.invoices.find((row) => row.status === status && row.from_company_id === 101)!.invoice_id;
  const now = (number: string) => records.invoices.find((row) => row.invoice_id === number)!;

  const [open, paid, voided] = ['open', 'paid', 'voided'].map(numberOf);
  const before = records.mails.length;
  expect(await send(open!, { clientEmail: 'nobody' })).toMatchObject({ http: 422 });
  expect(await send(open!, { fileName: 'lost.pdf' })).toMatchObject({ http: 422 });
  expect(await send(voided!)).toMatchObject({ http: 422 });
  expect(records.mails).toHaveLength(before);

  // On paper, the first two say what was noted.
  const noted = records.timers.filter((row) => row.invoice_id === open).slice(0, 3);
  // The first two timers have neither a task nor words, once by what is already there and once by
  // an empty string. The third has a task, whose title speaks for it on paper.
  const others = [{ task_id: null }, { task_id: null, invoice_notes: '' }, { task_id: records.tasks[0]!.id }];
  for (const [place, row] of noted.entries()) change(records.timers, row, { notes: 'Call', ...others[place] });

  await send(open!);
  await send(paid!);
  expect([now(open!), now(paid!)]).toMatchObject([{ status: 'sent', is_locked: true }, { status: 'paid' }]);
  const [sent] = records.mails.slice(before);
  expect(sent).toMatchObject({ to: 'pay@kestrel.test, a@demo.test', subject: 'Hours', text: 'Hi & bye' });
  expect(sent).toMatchObject({ from: 'Mara', attachment: files[0]!.file_path });
  // The token is the last part of the link's path.
  const token = sent!.link!.split('/').at(-1)!;
  const ids = new Set(noted.map(({ id }) => id));
  // The link must still say "Call" after this, because the words were copied when the invoice was
  // sent.
  for (const row of records.timers) if (ids.has(row.id)) change(records.timers, row, { notes: 'Written later' });
  const shared = await mara(`GET temporary_invoice/${token}`);
  expect(shared).toMatchObject({ invoice: { invoice_id: open } });
  const lines = shared.timers as { id: number; invoice_notes: string | null }[];
  const words = lines.flatMap((row) => (ids.has(row.id) ? [row.invoice_notes] : []));
  // The null belongs to the timer with a task. A plain sort compares it as the text "null", which
  // comes after "Call".
  expect(words.sort()).toEqual(['Call', 'Call', null]);
  await server.close();
});
