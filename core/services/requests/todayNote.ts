/*
 * Builds the request cases for today's note, sent as form field notes.
 */
import * as todayNote from '../todayNote.ts';
import { form, sends } from './sends.ts';

export const requests = sends(todayNote, {
  getTodayNote: [[[], 'GET today_note']],
  saveTodayNote: [[['<p>Buy stamps</p>'], 'POST today_note', form({ notes: '<p>Buy stamps</p>' })]],
});
