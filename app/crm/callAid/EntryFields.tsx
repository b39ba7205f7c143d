import { ArrowDown, ArrowUp, Plus, Trash2, X } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { toastUndoable } from '#ui/toasts/toasts.ts';
import { changeRow } from '../keyedRows.ts';
import { type EditedBlock, type EditedEntry, newBlock } from './editedCallAid.ts';
import { selectAll } from './selectAll.ts';
import { shortTitle } from './shortTitle.ts';

interface EntryFieldsProps {
  readonly entry: EditedEntry;
  /** It was just added: its title is typed first. */
  readonly isNew: boolean;
  readonly edit: (change: (now: EditedEntry) => Partial<EditedEntry>) => void;
  /** None where it can't go further. */
  readonly move: Readonly<Record<'up' | 'down', (() => void) | undefined>>;
  readonly onDelete: () => void;
}

const TEXT = 'field-sizing-content max-h-50 px-3 py-[7px] text-13';

export function EntryFields({ entry, isNew, edit, move, onDelete }: EntryFieldsProps) {
  const { title, blocks } = entry;
  const subject = shortTitle(title);
  const [added, setAdded] = useState<string>();

  function addBlock() {
    const block = newBlock();
    edit((now) => ({ blocks: [...now.blocks, block] }));
    setAdded(block.key);
  }

  function removeBlock(block: EditedBlock) {
    const at = blocks.indexOf(block);
    edit((now) => ({ blocks: now.blocks.filter(({ key }) => key !== block.key) }));
    toastUndoable('Block removed', () => edit((now) => ({ blocks: now.blocks.toSpliced(at, 0, block) })));
  }

  return (
    <>
      <div className="mb-1.5 flex items-center gap-1">
        <TextArea
          rows={1}
          className={`${TEXT} mr-2 min-w-0 flex-1 font-medium`}
          aria-label="Entry"
          isFocused={isNew}
          onFocus={selectAll(isNew)}
          value={title}
          onChange={({ target }) => edit(() => ({ title: target.value }))}
        />
        <IconButton Icon={ArrowUp} label="Move up" subject={subject} disabled={!move.up} onClick={move.up} />
        <IconButton Icon={ArrowDown} label="Move down" subject={subject} disabled={!move.down} onClick={move.down} />
        <IconButton Icon={Trash2} label="Delete entry" subject={subject} onClick={onDelete} />
      </div>
      {blocks.map((block) => (
        <div
          key={block.key}
          className="mb-1.5 ml-6 grid grid-cols-[96px_minmax(0,1fr)_24px] items-center gap-2 max-md:ml-3 max-md:grid-cols-[minmax(0,1fr)_24px]"
        >
          <TextInput
            size="sm"
            className="px-3 py-[9px]"
            aria-label="Label"
            placeholder="Label, e.g. Say / Ask / How it knows"
            isFocused={block.key === added}
            onFocus={selectAll(block.key === added)}
            value={block.label}
            onChange={({ target }) => edit((now) => changeBlock(now, block, { label: target.value }))}
          />
          <TextArea
            rows={1}
            className={`${TEXT} font-normal max-md:order-1 max-md:col-span-full`}
            aria-label="Text"
            value={block.text}
            onChange={({ target }) => edit((now) => changeBlock(now, block, { text: target.value }))}
          />
          <IconButton
            ref={passFocusOn}
            Icon={X}
            label="Remove block"
            subject={block.label}
            {...oncePerPress(() => removeBlock(block))}
          />
        </div>
      ))}
      <button type="button" className="tlm-btn btn-ghost btn-sm ml-4 max-md:ml-1" onClick={addBlock}>
        <Plus className="tlm-i tlm-i-14" />
        add block
      </button>
    </>
  );
}

const changeBlock = ({ blocks }: EditedEntry, { key }: EditedBlock, changes: Partial<EditedBlock>) => ({
  blocks: changeRow(blocks, key, () => changes),
});
