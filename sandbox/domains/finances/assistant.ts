/*
 * Lets owners ask a question, leave feedback on an answer and see the QuickBooks figures. Answers
 * and snapshot are worked out by other modules; the feedback route is the one that adds to the
 * records.
 */
import type { Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { line } from '../../sentFields.ts';
import { answerQuestion } from './answerQuestion.ts';
import { quickBooksSnapshot } from './quickBooksSnapshot.ts';

/** Questions in plain words, answered from the same sums. */
export const financeAssistant: Routes = {
  'POST finances/ask': {
    for: 'owners',
    needs: ['question'],
    answer: (call) => ({ answer: answerQuestion(call) }),
  },

  'POST finances/answer-feedback': {
    for: 'owners',
    needs: ['question_key', 'question_text'],
    // Each request appends a row, so feedback on the same question can be there several times.
    answer({ records, me, sent, clock }) {
      records.answerFeedback.push({
        company_user_id: me.id,
        question_key: String(sent.question_key),
        question_text: String(sent.question_text),
        note: line(sent.note),
        created_at: serverTime(clock.now()),
      });
      return {};
    },
  },

  'GET finances/quickbooks-snapshot': { for: 'owners', answer: quickBooksSnapshot },
};
