/*
 * Reads and saves one note per staff member, found by the id of whoever asks.
 */
import type { Routes } from '../../call.ts';
import { change } from '../../rows.ts';

export const todayNote: Routes = {
  'GET today_note': {
    for: 'staff',
    answer: ({ records, me }) => ({
      notes: records.todayNotes.find((row) => row.company_user_id === me.id)?.notes ?? '',
    }),
  },

  'POST today_note': {
    for: 'staff',
    answer({ records, me, sent }) {
      const notes = String(sent.notes ?? '');
      const row = records.todayNotes.find(({ company_user_id }) => company_user_id === me.id);
      // The first save adds the row and later ones change it, so nobody gets a second. Clearing a
      // note keeps its row with empty text.
      if (row) change(records.todayNotes, row, { notes });
      else records.todayNotes.push({ company_user_id: me.id, notes });
      return {};
    },
  },
};
