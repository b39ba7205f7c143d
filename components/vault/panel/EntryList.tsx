/*
 * Lists the entries of one kind, with a form in place of the row that is edited and another below
 * the list for a new entry. Two form places hold the entry that each form is for: a row's Edit
 * fills the first, the add button the second. A form's save goes to saveVaultEntry along with the
 * entry that the form began with, and the form closes only if that resolves to true.
 */
import { Plus } from 'lucide-react';
import { type ComponentType, useCallback, useMemo, useRef } from 'react';
import { LongList } from '#ui/lists/LongList.tsx';
import type { EntryKind, EntryOf, ResourceVault, TypedEntryOf } from '../entries/entries.ts';
import type { FormHandlers } from './EntryForm.tsx';
import { EntryItem } from './EntryItem.tsx';
import { useFormPlace } from './useFormPlace.ts';

export interface EntryRowProps<Entry> {
  readonly entry: Entry;
  readonly onEdit: () => void;
  readonly onDelete: () => void;
}

interface EntryFormProps<Kind extends EntryKind> extends FormHandlers<TypedEntryOf[Kind]> {
  /** What it begins with. */
  readonly entry: EntryOf[Kind];
}

interface EntryListProps<Kind extends EntryKind> extends Pick<ResourceVault, 'saveVaultEntry' | 'deleteVaultEntry'> {
  /** Names the file, link or note. */
  readonly place: string;
  readonly kind: Kind;
  readonly title: string;
  readonly addLabel: string;
  readonly entries: readonly EntryOf[Kind][];
  /** What it scrolls in; null until it is there. */
  readonly box: HTMLElement | null;
  /** The vault was taken from the person: only what they were about to add is left. */
  readonly isShutOut: boolean;
  readonly newEntry: () => EntryOf[Kind];
  readonly Row: ComponentType<EntryRowProps<EntryOf[Kind]>>;
  readonly Form: ComponentType<EntryFormProps<Kind>>;
}

/** Pixels of an entry with some fields. */
const USUAL_HEIGHT = 150;

/** The logins or the notes of a file, with a form for one of them and another for a new one. */
export function EntryList<Kind extends EntryKind>({
  place,
  kind,
  title,
  addLabel,
  entries,
  box,
  isShutOut,
  newEntry,
  Row,
  Form,
  saveVaultEntry,
  deleteVaultEntry,
}: EntryListProps<Kind>) {
  const addButton = useRef<HTMLButtonElement>(null);
  const addedForm = useRef<HTMLDivElement>(null);
  const words = { message: `The ${kind} that you typed will be lost.` };
  // The names keep the forms of one list apart, and logins apart from notes: the place "file 1"
  // and the kind "login" give "file 1, edited login" here and "file 1, new login" below.
  const edited = useFormPlace<EntryOf[Kind]>(`${place}, edited ${kind}`, words);
  const added = useFormPlace<EntryOf[Kind]>(`${place}, new ${kind}`, words);
  // The list is not drawn while the person is shut out, but without this the edited entry would
  // still be held in its form place.
  if (isShutOut && edited.entry) edited.close(edited.entry); // its form shows what was opened

  // Serves both form places. Cancelling is open without an entry, so it takes the same way as a
  // change to another entry, with the question about typed words where there are some.
  const form = ({ place: ownPlace, onChanged, open, close }: typeof edited, entry: EntryOf[Kind]) => (
    <Form
      place={ownPlace}
      entry={entry}
      onChanged={onChanged}
      onCancel={() => open()}
      save={async (typed) => {
        // This entry is the one that the form place holds. The list may by now have another object
        // with the same id.
        const isSaved = await saveVaultEntry(kind, typed, entry);
        if (isSaved) close(entry);
        return isSaved;
      }}
    />
  );

  const underEdit = edited.entry;
  // Compares ids and not objects, since the list can bring a new object for the same entry while
  // its form is open.
  const isUnderEdit = useCallback(({ id }: EntryOf[Kind]) => id === underEdit?.id, [underEdit]);
  // Somebody else may delete what is under edit here: its form stays.
  const shown = useMemo(
    () => (underEdit && !entries.some(isUnderEdit) ? [...entries, underEdit] : entries),
    [entries, underEdit, isUnderEdit],
  );

  // There is one new entry at a time: a second press leads back into the open form, where a call
  // of open would put another entry in place of the one being typed.
  const add = () => {
    if (added.entry) addedForm.current!.querySelector<HTMLElement>('input')!.focus();
    else added.open(newEntry());
  };

  // Has to stay below the hooks, which React needs in the same order on each render.
  if (isShutOut && !added.entry) return null;
  return (
    <section className="min-w-0">
      {!isShutOut && (
        <h3 className="flex min-h-8 items-center gap-1.5 font-semibold">
          {title} <span className="font-medium text-ink-3">({entries.length})</span>
          <button ref={addButton} type="button" className="tlm-btn btn-secondary btn-sm ml-auto" onClick={add}>
            <Plus className="tlm-i tlm-i-14" />
            {addLabel}
          </button>
        </h3>
      )}
      <div className="mt-2 grid gap-2">
        {!isShutOut && (
          <LongList
            label={title}
            items={shown}
            rowHeight={USUAL_HEIGHT}
            isMeasured
            gap={8}
            box={box}
            isStaying={isUnderEdit}
          >
            {(entry) => (
              <EntryItem addButton={addButton} isForm={isUnderEdit(entry)}>
                {isUnderEdit(entry) ? (
                  form(edited, underEdit!)
                ) : (
                  <Row entry={entry} onEdit={() => edited.open(entry)} onDelete={() => deleteVaultEntry(kind, entry)} />
                )}
              </EntryItem>
            )}
          </LongList>
        )}
        {added.entry && (
          <div ref={addedForm}>
            <EntryItem addButton={addButton} isForm>
              {form(added, added.entry)}
            </EntryItem>
          </div>
        )}
      </div>
    </section>
  );
}
