const FAILED_LOADS = [
  /dynamically imported module/i, // Chromium and Firefox
  /importing a module script failed/i, // Safari
  /unable to preload css/i,
  /'text\/html' is not a valid JavaScript MIME type/i,
];

/** Names the failed load of a part of the client, which other errors must not be taken for. */
export class ChunkLoadError extends Error {
  override readonly name = 'ChunkLoadError';
}

/** The one way to load code on demand: `loadOnDemand(() => import('./part.ts'))`. */
export async function loadOnDemand<Part>(load: () => Promise<Part>): Promise<Part> {
  try {
    return await load();
  } catch (error) {
    const text = error instanceof Error ? error.message : String(error);
    if (!FAILED_LOADS.some((pattern) => pattern.test(text))) throw error; // the part itself is broken
    throw new ChunkLoadError(text, { cause: error });
  }
}
