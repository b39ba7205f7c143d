import * as finances from '../finances.ts';
import { form, json, query, sends } from './sends.ts';

const month = { month: '2026-11' };

export const requests = sends(finances, {
  getContractsAtRisk: [[[], 'GET finances/at-risk']],
  getMonthPace: [
    [[], 'GET finances/this-month'],
    [[month], 'GET finances/this-month', query(month)],
  ],
  getBreakEven: [[[month], 'GET finances/break-even', query(month)]],
  getMonthlyPnl: [
    [[{ month: '', client_id: '' }], 'GET finances/monthly-pnl'],
    [[{ ...month, client_id: 'client-1' }], 'GET finances/monthly-pnl', query({ ...month, client_id: 'client-1' })],
  ],
  getMoneyFlow: [[[month], 'GET finances/wheres-the-money', query(month)]],
  getQuickBooksSnapshot: [[[], 'GET finances/quickbooks-snapshot']],
  getPastDue: [[[], 'GET finances/past-due']],
  getClientHealth: [[[], 'GET finances/client-health']],
  getPipeline: [[[], 'GET finances/pipeline']],
  getSlippingClients: [[[month], 'GET finances/clients-slipping', query(month)]],
  getUnbilledProjects: [[[month], 'GET finances/working-for-free', query(month)]],
  getWaitingOnClient: [[[], 'GET finances/waiting-on-client']],
  getUnansweredMessages: [[[], 'GET finances/client-messages-need-action']],
  askFinances: [
    [
      [{ question: 'Who owes most?', history: [{ role: 'user', content: 'Hello' }] }],
      'POST finances/ask',
      json({ question: 'Who owes most?', history: [{ role: 'user', content: 'Hello' }] }),
    ],
    [
      [{ question: 'Who owes most?', history: [], ...month }],
      'POST finances/ask',
      json({ question: 'Who owes most?', history: [], ...month }),
    ],
  ],
  sendAnswerFeedback: [
    [
      [{ question_key: 'freetext', question_text: 'Who owes most?', note: '' }],
      'POST finances/answer-feedback',
      form({ question_key: 'freetext', question_text: 'Who owes most?' }),
    ],
  ],
});
