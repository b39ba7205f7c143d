import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';

/** What failed and why, a line each; nothing when all went well. */
export function failureText<Result extends { readonly success: boolean; readonly message: string }>(
  results: readonly Result[],
  nameOf: (result: Result) => string,
): string | undefined {
  const failed = results.filter(({ success }) => !success);
  return withoutDirectionMarks(failed.map((result) => `${nameOf(result)}: ${result.message}`).join('\n')) || undefined;
}
