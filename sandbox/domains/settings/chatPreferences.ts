/*
 * Reads and changes settings for how chats reach a person and how often old tasks return. Most go
 * through `preferencesOf` and `changePreferences`, but the review cycle is a field of the company
 * user's own row. The readers at the end throw `Unreadable` on bad values, so nothing is stored
 * then.
 */
import { type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { amount, isYes, line, orNone, readFields, required, Unreadable } from '../../sentFields.ts';
import { changePreferences, preferencesOf } from './preferences.ts';

/** How chats reach somebody, and how fast their old tasks come up for review. */
export const chatPreferences: Routes = {
  'GET user/chat-email-delays': {
    for: 'signed-in',
    answer: ({ records, me }) => preferencesOf(me, records).chat_email_delays,
  },

  'PUT user/chat-email-delays': {
    for: 'signed-in',
    needs: ['regular', 'urgent'],
    answer(call) {
      // Both delays are read before either is stored, so one bad value leaves the pair as it was.
      const { regular, urgent } = readFields({ regular: minutes, urgent: minutes }, call.sent);
      changePreferences({ chat_email_delays: { regular: regular!, urgent: urgent! } }, call);
      return {};
    },
  },

  'GET user/bot-message-counting': {
    for: 'signed-in',
    answer: ({ records, me }) => ({ bot_messages_notify: preferencesOf(me, records).bot_messages_notify }),
  },

  'PUT user/bot-message-counting': {
    for: 'signed-in',
    needs: ['bot_messages_notify'],
    answer(call) {
      changePreferences({ bot_messages_notify: isYes(call.sent.bot_messages_notify) }, call);
      return {};
    },
  },

  'PUT user/preferred-language': {
    for: 'signed-in',
    needs: ['preferred_language'],
    answer(call) {
      changePreferences({ preferred_language: line(call.sent.preferred_language) }, call);
      return {};
    },
  },

  'PUT user/feed-review-cycle': {
    for: 'signed-in',
    answer({ records, me, sent }) {
      // Where no number of days comes out, null is stored, which clears the cycle. The answer
      // repeats what was stored.
      const { business_days = null } = readFields({ business_days: orNone(cycle) }, sent);
      change(records.companyUsers, me, { feed_review_cycle_business_days: business_days });
      return { business_days };
    },
  },
};

/**
 * Fractions are refused rather than rounded: 2.5 throws.
 */
function minutes(value: unknown): number {
  const number = required(amount(value));
  if (!Number.isInteger(number)) throw new Unreadable('Enter whole minutes.');
  return number;
}

function cycle(value: unknown): number {
  // Converting first lets the text "30" pass. Words turn into NaN and fail the integer check, and
  // 0 and 366 fall outside the range.
  const days = Number(value);
  if (!Number.isInteger(days) || days < 1 || days > 365) throw new Unreadable('Enter a number of days from 1 to 365.');
  return days;
}
