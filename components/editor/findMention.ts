import type { ResolvedPos } from '@tiptap/pm/model';
import type { SuggestionMatch } from '@tiptap/suggestion';

/** The "@" before the cursor with what was typed after it, which can hold spaces, as names do. */
export function findMention({ $position }: { readonly $position: ResolvedPos }): SuggestionMatch {
  const [text, query = ''] = /(?<![^\s("'])@((?:[^\s@][^@]*)?)$/.exec($position.nodeBefore?.text ?? '') ?? [];
  return text === undefined ? null : { range: { from: $position.pos - text.length, to: $position.pos }, query, text };
}
