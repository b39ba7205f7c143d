/*
 * Renders six of the answers with small payloads and looks for pieces of their text. The helpers
 * at the top build rows with only the fields that matter left open, and one table drives a single
 * test body. The cases lean towards the edges: missing names, unknown kinds, singular and plural,
 * and the limits between ages.
 */
import { screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { expect, test } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { AtRiskAnswer } from './AtRiskAnswer.tsx';
import { ClientHealthAnswer } from './ClientHealthAnswer.tsx';
import { ClientMessagesAnswer } from './ClientMessagesAnswer.tsx';
import { PastDueAnswer } from './PastDueAnswer.tsx';
import { PipelineAnswer } from './PipelineAnswer.tsx';
import { WaitingOnClientAnswer } from './WaitingOnClientAnswer.tsx';

/**
 * The name doubles as the id and so as the React key, which means that names must differ within
 * one case.
 */
const named = (name: string) => ({ id: name, name });
/**
 * The score is fixed, so the expected text for a row ends in "70/100" whatever its tone.
 */
const health = (name: string, tone: 'at_risk' | 'watch' | 'healthy' | null, signals: readonly string[] = []) => ({
  client: named(name),
  tone,
  score: 70,
  signals,
});
const debt = (name: string, total_owed: number, oldest_days: number) => ({
  client: named(name),
  total_owed,
  oldest_days,
  signal: `${oldest_days} days`,
});
/**
 * Days are rounded down from the hours, so 23 gives 0 and 24 gives 1. The hours also make the
 * message id and must differ within a case. With neither client nor project, the place falls back
 * to "No client — Logo".
 */
const asked = (hours_waiting: number, reason = 'question') => ({
  message_id: String(hours_waiting),
  client: null,
  task: { title: 'Logo', project: null },
  author: null,
  snippet: 'Which one?',
  reason,
  hours_waiting,
  days_waiting: Math.floor(hours_waiting / 24),
});

// Each entry holds the test's name, the element to render and the texts that must appear in it.
// Texts of neighbouring elements are joined without a space, which is why "(unnamed
// contract)hourly" is expected as one piece.
test.each<[string, ReactNode, readonly string[]]>([
  [
    'one contract, with a risk of an unknown type',
    <AtRiskAnswer
      key=""
      initialMonth={null}
      payload={{
        count: 1,
        rows: [{ contract: { id: 1, name: null, type: 'hourly' }, risks: [{ type: 'lost', signal: 'gone' }] }],
      }}
    />,
    ['1 contract with risk signals:', '(unnamed contract)hourly', 'lost: gone'],
  ],
  [
    'clients in need, one without a known tone',
    <ClientHealthAnswer
      key=""
      initialMonth={null}
      payload={{ count: 2, rows: [health('Acme', null, ['late']), health('Birch', 'healthy')] }}
    />,
    ['1 client needs attention, worst first:', 'AcmeWatch70/100', 'late', 'No signals firing — paid up'],
  ],
  [
    'clients that all do well',
    <ClientHealthAnswer
      key=""
      initialMonth={null}
      payload={{ count: 2, rows: [health('Acme', 'healthy'), health('Birch', 'healthy')] }}
    />,
    ['All 2 active clients look healthy — ranked anyway, worst first:'],
  ],
  [
    'debts, in whole dollars',
    <PastDueAnswer
      key=""
      initialMonth={null}
      payload={{ count: 2, rows: [debt('Acme', 1234.5, 61), debt('Birch', 100.2, 60)] }}
    />,
    ['$1,335 owed across 2 clients.'],
  ],
  [
    'messages of any age',
    <ClientMessagesAnswer
      key=""
      initialMonth={null}
      payload={{ count: 3, rows: [asked(0), asked(23, 'request'), asked(24)] }}
    />,
    [
      '3 client messages may need a reply:',
      'No client — Logo',
      'Asked a question · just now',
      'Made a request · 23h ago',
      'Asked a question · 1 day ago',
    ],
  ],
  [
    'a task that waits since today',
    <WaitingOnClientAnswer
      key=""
      initialMonth={null}
      payload={{
        count: 1,
        rows: [
          {
            blocker_id: 1,
            client: named('Acme'),
            task: { title: 'Logo', project: 'Shop' },
            waiting_for: 'colours',
            days_waiting: 0,
            replied: true,
          },
        ],
      }}
    />,
    ['1 task waiting on the client:', 'Acme — Shop', 'Waiting for: colours · todayclient replied'],
  ],
  [
    'contracts alone',
    <PipelineAnswer
      key=""
      initialMonth={null}
      payload={{
        clients_count: 0,
        clients: [],
        contracts_count: 1,
        contracts: [{ id: 1, client_name: 'Acme', name: null, type: 'hourly', stalled: true, signal: 'Sent' }],
      }}
    />,
    ['Contracts (1)', 'Acme — (unnamed contract)hourlystalled'],
  ],
])('%s', (_, answer, texts) => {
  const { container } = renderInApp(answer);
  // The whole container's text is searched because many expected texts run across several
  // elements, where a query for a single element would not find them.
  for (const text of texts) expect(container.textContent).toContain(text);
  // Matters for the case with contracts alone: a client count of zero must leave out that heading
  // and not show "Clients (0)".
  expect(screen.queryByText(/^Clients \(/)).toBeNull();
});
