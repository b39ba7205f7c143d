import type { ServiceFailure } from '../records/result.ts';

/** What was asked for is deleted, or the person may no longer have it. */
export const isOutOfReach = ({ status }: ServiceFailure): boolean => [403, 404].includes(Number(status));
