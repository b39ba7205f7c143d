/*
 * Draws the whole invoice from a stubbed server answer and compares three readings of it: the
 * owner's screen, the owner's paper and the client's shared view. Paper is imitated by cutting all
 * `no-print` parts out of a copy of the page. Other tests cover answers that fail, what a
 * presentation hides, and how many lines are drawn again after a change. The last one reaches into
 * the document's state through `opened`, which is written after each render.
 */
import { act, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useEffect } from 'react';
import { expect, test, vi } from 'vitest';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { invoiceNumber, invoiceRow } from '#testing/samples/invoice.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { InvoiceDocument } from './InvoiceDocument.tsx';
import { LineBadges } from './LineBadges.tsx';
import type { InvoiceSource } from './loadInvoice.ts';
import { type InvoiceDocumentState, useInvoiceDocument } from './useInvoiceDocument.ts';

// With `spy`, the real badges are still drawn and their calls are counted, which tells which rows
// were drawn.
vi.mock('./LineBadges.tsx', { spy: true }); // each line has them

/**
 * By itself a line bills 2.5 hours at 140, which is $350.00.
 */
const line = (id: number, more: Partial<InvoiceLine> = {}) => ({
  id,
  project_id: 'p1',
  projectname: 'Trail finder',
  client_name: 'Kestrel',
  report_at: '2026-11-13 09:00:00',
  notes: 'Said by a worker',
  task_id: 't1',
  task_title: 'Small phones',
  task: { title: 'Small phones', status: 'open', fixed_price: 350 },
  client_rate: 140,
  time: 2.5,
  duration: 9000,
  is_billable: true,
  ...more,
});
const agreed = { contract_id: 7, contract_amount: 1040, contract_type: 'retainer' } as const;

const ANSWER = {
  success: true,
  invoice: {
    id: invoiceRow(1),
    invoice_id: invoiceNumber('1013'),
    status: 'sent',
    total: 1390,
    service_fee_flat: 25,
    service_fee_amount: 25,
    payments: [{ id: 1, invoice_id: '1013', amount: 400, type: 'check', check_no: '1184', check_date: '2026-12-09' }],
  },
  account: { id: 1, legal_name: 'Northlight Studio LLC', payment_method: 'check' },
  client: sampleClient({ name: 'Kestrel' }),
  timers: [line(1), line(2, { is_billable: false, time: 1 }), line(3, agreed)],
  unpaid_invoices: [{ invoice_id: '1008', total: 77, status: 'sent' }],
  contract_invoices: { 7: { commission_percent: 5, commission_recipient_name: 'Ada', commission_amount: 52 } },
};
/**
 * Comes with `success: true` and status 200, so only a check of the content can refuse it.
 */
const { account: _account, ...WITHOUT_ACCOUNT } = ANSWER;

const opened: { state?: InvoiceDocumentState } = {};

function Opened({ source }: { readonly source: InvoiceSource }) {
  const document = useInvoiceDocument({ ...source }); // callers make it anew each time
  // Without a dependency list this runs after every render, so `opened.state` is the latest one.
  // `void` keeps the effect from returning the document, which React would take for a cleanup
  // function.
  useEffect(() => void (opened.state = document));
  return <InvoiceDocument document={document} />;
}

/**
 * `OWN` is declared further down, which works because a default is read only when `open` is
 * called.
 */
function open(answer: object, status = 200, source: InvoiceSource = OWN, state: Partial<AppState> = {}) {
  // Each request gets a new Response, as a body can be read only once and the reload test fetches
  // again.
  vi.stubGlobal('fetch', async () => Response.json(answer, { status }));
  return renderInApp(<Opened source={source} />, { state });
}
const OWN = { number: invoiceNumber('1013') };

const NO_ACCESS = "You don't have access to this invoice.";
const TRY_AGAIN = 'Try again';

// Refusals must not offer another try, while a broken answer must not claim that access is
// missing.
test.each([
  ['one that is not there', 404, { message: 'Invoice not found' }, NO_ACCESS],
  ["another company's", 403, { message: 'Not yours' }, NO_ACCESS],
  ['a refusal that comes as a success', 200, { success: false, message: 'No' }, NO_ACCESS],
  ['a server in trouble', 500, {}, TRY_AGAIN],
  ['an answer that lacks a part', 200, WITHOUT_ACCOUNT, TRY_AGAIN],
])('%s', async (_, status, answer, text) => {
  open(answer, status);
  await screen.findByText(text);
  // Looks for both texts, so the test also fails when the two stand there together.
  expect([NO_ACCESS, TRY_AGAIN].filter((other) => screen.queryByText(other))).toEqual([text]);
});

const INTERNAL = ['Other Unpaid Invoices', '(hourly: $350.00)', 'Commission: 5% → Ada', 'Fixed $350', 'Retainer'];

test('who pays reads the same amounts as the owners, and nothing that is internal', async () => {
  const owners = open(ANSWER);
  // Leaves an empty new row, which has to be on the screen but not on paper, as checked below.
  await userEvent.click(await screen.findByRole('button', { name: 'New Row' })); // by mistake
  const seen = textOnScreen(owners.container);
  // A copy, because removing nodes from the live container would disturb what React manages.
  const onPaper = owners.container.cloneNode(true) as Element;
  for (const part of onPaper.querySelectorAll('.no-print')) part.remove();
  expect(screen.getByRole('table', { name: 'New rows' })).toBeTruthy();
  expect(onPaper.querySelector('[aria-label="New rows"]')).toBeNull();
  // The first view has to go before the second opens, or the search for "Subtotal" could find the
  // owner's.
  owners.unmount();

  // The token makes this the shared view. The presentation mode is set as well, to show that it
  // masks no amount for the client.
  const clients = open(ANSWER, 200, { token: 'demo' }, { presentationMode: 'worker' });
  await screen.findByText('Subtotal');
  const shared = textOnScreen(clients.container);

  const billed = ['Kestrel - Trail finder2.50$350.00', 'Contract: Trail finder', 'Covers• Small phones', '$1,040.00'];
  const sums = ['Subtotal$1,390.00', 'Discount$140.00', 'TOTAL$1,415.00', 'Check #1184$400.00', '$1,015.00'];
  // The text is passed along as the message, so a failure names what was missing.
  for (const text of [...billed, ...sums])
    expect([seen, onPaper.textContent, shared]).toSatisfy(
      (all: string[]) => all.every((one) => one.includes(text)),
      text,
    );
  // This one has no period yet: only its owners have a place for it.
  for (const text of [...INTERNAL, 'INVOICE PERIOD']) {
    expect(seen).toContain(text);
    expect(onPaper.textContent).not.toContain(text);
    expect(shared).not.toContain(text);
  }
  expect(shared).not.toContain('Said by a worker');
  // Owners see, and edit, the whole.
  expect([seen, onPaper.textContent, shared].map((text) => /AMOUNT DUE([$\d,.]+?\.\d\d)/.exec(text!)?.[1])).toEqual([
    '$1,415.00',
    '$1,015.00',
    '$1,015.00',
  ]);
  // On the owner's paper the fee comes from a row that only print shows, so it is checked apart
  // from the screen.
  expect([onPaper.textContent, shared]).toEqual([
    expect.stringContaining('Service Fee ($25)$25.00'),
    expect.stringContaining('Service Fee ($25)$25.00'),
  ]);
});

test('a client who looks at the screen does not see who earns a commission', async () => {
  const { container } = open(ANSWER, 200, OWN, { userData: sampleUserData(), presentationMode: 'client' });
  await screen.findByText('Subtotal');
  // Comes first because the check below would pass on an empty page, too.
  expect(textOnScreen(container)).toContain('$1,040.00');
  expect(textOnScreen(container)).not.toContain('Commission');
});

test('a changed line draws no other, nor does a load that brings the same', async () => {
  open(ANSWER);
  await screen.findByText('Subtotal');
  const drawn = vi.mocked(LineBadges).mockClear();
  const raise = (changed: InvoiceLine) => (changed.id === 1 ? { ...changed, client_rate: 150 } : changed);
  act(() => opened.state!.change((now) => ({ ...now, lines: now.lines.map(raise) })));
  expect(drawn.mock.calls.map(([{ line: shown }]) => shown.id)).toEqual([1]);
  await act(() => opened.state!.reload());
  await act(() => opened.state!.reload());
  expect(drawn.mock.calls.map(([{ line: shown }]) => shown.client_rate)).toEqual([150, 140]);
});
