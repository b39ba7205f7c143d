import type { ServiceFailure } from '../records/result.ts';
import { ownRefusal } from './ownRefusal.ts';

/** For what the person was asked about, and thought better of: nothing was sent, and there is nothing to say. */
export const ownChoice: ServiceFailure = { ...ownRefusal(''), isOwnChoice: true };
