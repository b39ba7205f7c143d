import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';

/** What failed and why, a line each; nothing when all went well. */
export function failureText<Result extends { readonly success: boolean; readonly message: string }>(
  results: readonly Result[],
  nameOf: (result: Result) => string,
): string | undefined {
  const failed = results.filter(({ success }) => !success);
  const lines = new Set(failed.map((result) => `${nameOf(result)}: ${result.message}`));
  return withoutDirectionMarks([...lines].join('\n')) || undefined;
}
