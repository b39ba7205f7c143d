/*
 * Fetches the finance reports and sends questions and feedback about them. A report call pairs its
 * path with a shape from the records, which `api.expecting` holds the answer against, so path and
 * shape have to change together. Nothing is kept between calls; whatever a call depends on comes
 * in through its arguments.
 */
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import type { Client } from '../records/client.ts';
import {
  breakEven,
  moneyFlow,
  monthlyPnl,
  monthPace,
  type QuickBooksSnapshot,
  quickBooksSnapshot,
} from '../records/finances.ts';
import {
  atRisk,
  clientHealth,
  pastDue,
  pipeline,
  slippingClients,
  unansweredMessages,
  unbilledProjects,
  waitingOnClient,
} from '../records/financeSignals.ts';
import type { ServiceResult } from '../records/result.ts';

/** "YYYY-MM". Without one the server takes the present month. */
interface InMonth {
  readonly month?: string;
}

export const getContractsAtRisk = () => api.expecting(atRisk).get('finances/at-risk');

/**
 * The default `{}` allows a call with no argument, and `||` turns an empty text into null as well:
 * `getMonthPace()` and `getMonthPace({ month: '' })` both send `month: null`, while "2024-05" goes
 * out as it is.
 */
export const getMonthPace = ({ month }: InMonth = {}) =>
  api.expecting(monthPace).get('finances/this-month', { month: month || null });

export const getBreakEven = ({ month }: InMonth = {}) =>
  api.expecting(breakEven).get('finances/break-even', { month: month || null });

/** Of all clients, unless one is named. */
export const getMonthlyPnl = (
  { month, client_id }: InMonth & { readonly client_id?: Client['id'] } = {},
  signal?: AbortSignal,
) =>
  api.expecting(monthlyPnl).get('finances/monthly-pnl', { month: month || null, client_id: client_id || null }, signal);

/**
 * The signal comes second, so a caller who wants the present month but may abort has to pass `{}`
 * or undefined first.
 */
export const getMoneyFlow = ({ month }: InMonth = {}, signal?: AbortSignal) =>
  api.expecting(moneyFlow).get('finances/wheres-the-money', { month: month || null }, signal);

/** Refused, or not `connected`, while the company has no QuickBooks. */
export const getQuickBooksSnapshot = (): Promise<
  ServiceResult<QuickBooksSnapshot, Pick<QuickBooksSnapshot, 'connected'>>
> => api.expecting(quickBooksSnapshot).get('finances/quickbooks-snapshot', {}, longJob());

/**
 * An answer with neither a count nor a list comes back with `success` false, so look at `success`
 * before showing that nothing is owed.
 */
export const getPastDue = () => api.expecting(pastDue).get('finances/past-due');

export const getClientHealth = () => api.expecting(clientHealth).get('finances/client-health');

/**
 * The same rule as for `getPastDue` holds here: `{ rows: [] }` is an empty pipeline, `{}` a
 * failure.
 */
export const getPipeline = () => api.expecting(pipeline).get('finances/pipeline');

export const getSlippingClients = ({ month }: InMonth = {}) =>
  api.expecting(slippingClients).get('finances/clients-slipping', { month: month || null });

export const getUnbilledProjects = ({ month }: InMonth = {}) =>
  api.expecting(unbilledProjects).get('finances/working-for-free', { month: month || null });

export const getWaitingOnClient = () => api.expecting(waitingOnClient).get('finances/waiting-on-client');

export const getUnansweredMessages = () =>
  api.expecting(unansweredMessages).get('finances/client-messages-need-action');

/**
 * The whole conversation travels with each question, since no earlier exchange is remembered here;
 * the caller collects it. Unlike the reports, which send null, `askFinances` leaves an empty or
 * missing month out of the body, because spreading '' or undefined adds no field.
 */
interface AskedQuestion extends InMonth {
  readonly question: string;
  /** What was asked and answered before, oldest first. */
  readonly history: readonly { readonly role: 'user' | 'assistant'; readonly content: string }[];
}

/** Asks in plain words. */
export const askFinances = ({ question, history, month }: AskedQuestion) =>
  api
    .expecting<{ answer: string }>({ answer: '' })
    .post('finances/ask', { question, history, ...(month && { month }) }, jsonBody, longJob());

/** Tells the people behind the program that an answer missed the point. */
export const sendAnswerFeedback = (missed: {
  /** Of a suggested question, or "freetext". */
  readonly question_key: string;
  readonly question_text: string;
  /** What the person wanted to know. */
  readonly note?: string;
}) => api.post('finances/answer-feedback', { ...missed, note: missed.note || null });
