import { errorMessage } from './errorText.ts';

const FAILED_LOAD = /Loading (CSS )?chunk \S+ failed|^\s*ChunkLoadError\b/i;

/** Whether an on-demand part of the client could not be loaded: a matter of the network or of a new release, not a fault. */
export function isChunkLoadError(error: unknown): boolean {
  if (!error) return false;
  return (error as { name?: unknown }).name === 'ChunkLoadError' || FAILED_LOAD.test(errorMessage(error));
}
