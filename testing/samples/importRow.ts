import type { ImportRow } from '#app/invoiceable/import/importRow.ts';

/** A row of which nothing could be read. */
const EMPTY: ImportRow = {
  rawDate: null,
  parsedDate: null,
  rawUser: null,
  matchedUser: null,
  userConfidence: 0,
  rawProject: null,
  matchedProject: null,
  projectConfidence: 0,
  rawTask: null,
  matchedTask: null,
  taskConfidence: 0,
  hours: 0,
  notes: '',
  clientRate: null,
  userRate: null,
  isBillable: true,
  parsedStart: null,
  parsedEnd: null,
  rawStartTime: null,
  unclear: [],
  isWantedAgain: false,
};

export const sampleImportRow = (fields: Partial<ImportRow> = {}): ImportRow => ({ ...EMPTY, ...fields });
