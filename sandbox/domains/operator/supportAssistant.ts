/*
 * Answers support questions from a fixed table of patterns, adapted to the role of whoever asks.
 * Each question goes into the assistant log that operators read, whether an answer was known or
 * not. A ticket is suggested where the table has no answer or the question asks for a change.
 */
import type { Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { nextId } from '../../rows.ts';
import { line } from '../../sentFields.ts';

interface KnownAnswer {
  readonly topic: RegExp;
  readonly answer: string;
  /** What everybody else is told, where only owners have the page. */
  readonly forOthers?: string;
  /** Clients' guests don't have it. */
  readonly isForTeam?: true;
}

const ASK_AN_OWNER = 'An owner does that here. Ask one of them.';

/** There is no assistant behind this server: the first that a question matches is its answer. */
const ANSWERS: readonly KnownAnswer[] = [
  {
    topic: /\b(invoic|bill)/i,
    answer:
      'Open Finances › Invoiceable, choose the client, and tick the hours that you want to bill. Then choose “Create Invoice” under “Select Bulk Action”, and press “Go”.\n\nYou can correct each line before you send it.',
    forOthers: ASK_AN_OWNER,
  },
  {
    topic: /\b(contract|rates?\b|retainer)/i,
    answer: 'Open Finances › Contracts. A contract says what a client pays for an hour, or altogether.',
    forOthers: ASK_AN_OWNER,
  },
  {
    topic: /\b(timer|hours?\b|track)/i,
    answer: 'Press the triangle beside a task to start its timer. The Timer drawer shows what runs.',
    isForTeam: true,
  },
  {
    topic: /\b(chat|message|mention)/i,
    answer: 'Open the Chats drawer. In a message, type @ and a name to notify somebody.',
  },
  {
    topic: /\b(invit|team\b|colleague)/i,
    answer: 'Open Settings › Import Projects and choose “Open bulk invite”.',
    forOthers: ASK_AN_OWNER,
  },
  { topic: /\btasks?\b/i, answer: 'Choose “Add Task” at the top of any page. My Tasks shows what is yours to do.' },
  {
    topic: /\bclients?\b/i,
    answer: 'Open Company › Clients and choose “Add Client”.',
    forOthers: ASK_AN_OWNER,
  },
  { topic: /\bprojects?\b/i, answer: 'Open Projects. Each project has its tasks, files and people there.' },
];

/** What only a person can do. */
const ASKS_FOR_CHANGE = /\b(wrong|change|delete|move|refund|broken|restore|cancel)/i;

export const supportAssistant: Routes = {
  'POST support/ask': {
    for: 'signed-in',
    needs: ['question'],
    answer({ records, me, sent, clock }) {
      const question = line(sent.question)!;
      const isGuest = me.user_role === 'guest_user';
      const found = ANSWERS.find(({ topic, isForTeam }) => topic.test(question) && !(isGuest && isForTeam));
      // Admins get the full answer; others get the replacement where there is one.
      const known = me.user_role === 'admin' ? found?.answer : (found?.forOthers ?? found?.answer);
      const answer = known ?? "I don't know that. A person can help you.";
      // Logged as ok even without a known answer, so it never counts as an error. The 0 does enter
      // the average latency.
      records.assistantLog.push({
        id: nextId(records.assistantLog),
        question,
        ok: true,
        answer,
        error: null,
        company_user_id: me.id,
        created_at: serverTime(clock.now()),
        latency_ms: 0,
        url: line(sent.url),
      });
      return {
        answer,
        ...((!known || ASKS_FOR_CHANGE.test(question)) && { suggestTicket: [...question].slice(0, 200).join('') }),
      };
    },
  },
};
