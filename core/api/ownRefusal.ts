import type { ServiceFailure } from '../records/result.ts';

/** For what the program itself finds wrong: nothing was sent. */
export const ownRefusal = (message: string): ServiceFailure => ({ success: false, status: 422, message });
