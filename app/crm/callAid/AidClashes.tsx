import type { Clash } from '#core/lib/mergeChanges.ts';
import { conflictBetween } from '#ui/conflict/conflict.ts';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';

interface AidClashesProps {
  readonly clashes: readonly Clash[];
  readonly onDecide: (clash: Clash, text: string) => void;
}

/** By the last name in a clash's path. A `script` is the opening of the call or of a section. */
const NAMES: Readonly<Record<string, string>> = {
  script: 'opening',
  name: 'name of a section',
  title: 'entry',
  label: 'label',
  text: 'text',
};

/** What a colleague has made of the same texts meanwhile. */
export function AidClashes({ clashes, onDecide }: AidClashesProps) {
  return clashes.map((clash) => {
    const field = clash.path.at(-1) ?? '';
    const conflict = conflictBetween({
      name: NAMES[field] ?? 'text',
      isFormatted: false,
      isOneLine: field === 'name' || field === 'label',
      theirs: String(clash.theirs ?? ''),
      readMine: () => String(clash.mine ?? ''),
      goOnWith: (text) => onDecide(clash, text),
    });
    return <TextConflict key={clash.path.join(' ')} conflict={conflict} className="mt-3" />;
  });
}
