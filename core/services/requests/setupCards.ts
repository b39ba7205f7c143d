/*
 * Builds the request cases for the setup cards, whose names go into the path.
 */
import * as setupCards from '../setupCards.ts';
import { json, sends } from './sends.ts';

/**
 * json({}) is an empty object, not the same as sending nothing.
 */
export const requests = sends(setupCards, {
  getSetupStatus: [[[], 'GET setup/status']],
  markSetupCardDone: [[['watch-tour'], 'POST setup/cards/watch-tour/done', json({})]],
  skipSetupCard: [[['job-board'], 'POST setup/cards/job-board/skip', json({})]],
  reopenSetupCard: [[['theme'], 'POST setup/cards/theme/reopen', json({})]],
  resetSetup: [[[], 'POST setup/reset', json({})]],
});
