import type { ServiceFailure } from '#core/records/result.ts';

export interface Found<Made> {
  readonly success: true;
  readonly made: Made | undefined;
}

/** Looks for something until it is found: after each of the pauses, in milliseconds. */
export async function lookFor<Made>(
  pauses: readonly number[],
  look: () => Promise<ServiceFailure | Found<Made>>,
): Promise<ServiceFailure | Found<Made>> {
  for (const pause of pauses) {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    const found = await look();
    if (!found.success || found.made) return found;
  }
  return { success: true, made: undefined };
}
