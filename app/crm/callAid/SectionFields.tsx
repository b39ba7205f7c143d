import { Plus } from 'lucide-react';
import { useState } from 'react';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { changeRow, moveRow } from '../keyedRows.ts';
import { type EditedSection, newEntry } from './editedCallAid.ts';
import { EntryFields } from './EntryFields.tsx';
import { selectAll } from './selectAll.ts';
import { shortTitle } from './shortTitle.ts';

interface SectionFieldsProps {
  readonly section: EditedSection;
  /** It was just added: its name is typed first. */
  readonly isNew: boolean;
  readonly edit: (change: (now: EditedSection) => Partial<EditedSection>) => void;
  readonly onDelete: () => void;
}

export function SectionFields({ section, isNew, edit, onDelete }: SectionFieldsProps) {
  const { name, script, items } = section;
  const [added, setAdded] = useState<string>();

  function addEntry() {
    const entry = newEntry();
    edit((now) => ({ items: [...now.items, entry] }));
    setAdded(entry.key);
  }

  async function deleteEntry(key: string, title: string) {
    if (!(await confirmed({ title: 'Delete this entry?', message: shortTitle(title) }))) return;
    edit((now) => ({ items: now.items.filter((entry) => entry.key !== key) }));
  }

  return (
    <>
      <div className="grid grid-cols-[minmax(0,1fr)_auto] items-center gap-2 pb-4">
        <TextInput
          size="sm"
          className="px-3 font-medium"
          aria-label="Section name"
          isFocused={isNew}
          onFocus={selectAll(isNew)}
          value={name}
          onChange={({ target }) => edit(() => ({ name: target.value }))}
        />
        <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={onDelete}>
          Delete section
        </button>
        <TextArea
          rows={1}
          className="col-span-full field-sizing-content max-h-50 px-3 py-[7px] text-13 font-normal"
          aria-label="How you open this section"
          placeholder="How you open this section — questions to ask, what to listen for"
          value={script}
          onChange={({ target }) => edit(() => ({ script: target.value }))}
        />
      </div>
      <ul>
        {items.map((entry, at) => (
          <li key={entry.key} className="border-t border-line py-3">
            <EntryFields
              entry={entry}
              isNew={entry.key === added}
              edit={(change) => edit((now) => ({ items: changeRow(now.items, entry.key, change) }))}
              move={{
                up: at === 0 ? undefined : () => edit((now) => ({ items: moveRow(now.items, entry.key, -1) })),
                down:
                  at === items.length - 1
                    ? undefined
                    : () => edit((now) => ({ items: moveRow(now.items, entry.key, 1) })),
              }}
              onDelete={() => void deleteEntry(entry.key, entry.title)}
            />
          </li>
        ))}
      </ul>
      <button type="button" className="tlm-btn btn-ghost" onClick={addEntry}>
        <Plus className="tlm-i" />
        Entry
      </button>
    </>
  );
}
