/*
 * Keeps one note for each person, which they read and replace themselves.
 */
import type { Routes } from '../call.ts';

export const planning: Routes = {
  'GET today_note': {
    for: 'staff',
    answer: ({ records, me }) => ({
      notes: records.todayNotes.find((row) => row.company_user_id === me.id)?.notes ?? '',
    }),
  },

  'POST today_note': {
    for: 'staff',
    answer({ records, me, sent }) {
      // Dropping the person's old row first keeps it to one row each.
      const others = records.todayNotes.filter((row) => row.company_user_id !== me.id);
      records.todayNotes = [...others, { company_user_id: me.id, notes: String(sent.notes ?? '') }];
      return {};
    },
  },
};
