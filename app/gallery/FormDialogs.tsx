import { Plus, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { Link } from 'react-router';
import { isEqualObject } from '#core/lib/equality.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FormTabs } from '#ui/dialogs/FormTabs.tsx';
import { NewEntryForm } from '#ui/forms/NewEntryForm.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { Specimen } from './Specimen.tsx';

/** Dialogs with something to fill in, and a form that stands above its list. */
export default function FormDialogs() {
  return (
    <>
      <RefusedForm />
      <CrashedForm />
      <AddedVisits />
    </>
  );
}

/** A form with parts, a table, several things to send, and a server that refuses the first attempt. */
function RefusedForm() {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <Specimen label="It asks before something typed is lost, and is refused once">
      <button type="button" className="tlm-btn btn-secondary" onClick={() => setIsOpen(true)}>
        Edit contract
      </button>
      <FadeOut isOpen={isOpen} ms={300}>
        <ContractDialog onClose={() => setIsOpen(false)} />
      </FadeOut>
    </Specimen>
  );
}

const MILESTONES = ['Site plan', 'First draft', 'Launch'];

const answerAfter = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

function ContractDialog({ onClose }: { readonly onClose: () => void }) {
  const [name, setName] = useState('Site redesign');
  const [notes, setNotes] = useState('');
  const [milestones, setMilestones] = useState(MILESTONES);
  const [wasRefused, setWasRefused] = useState(false);

  async function save() {
    await answerAfter(600);
    if (wasRefused) return onClose();
    setWasRefused(true);
    return { message: 'Nothing was saved.', errors: { name: ['There is a contract of this name.'] } };
  }
  async function remove() {
    await answerAfter(600);
    return { message: 'This contract is on an invoice.' };
  }

  const terms = (
    <div className="grid gap-4">
      <TextField name="name" label="Contract name" value={name} onChange={setName} required isFocused />
      <TextField name="notes" label="Notes" value={notes} onChange={setNotes} rows={3} />
      <p className="text-ink-2">
        Billed as in{' '}
        <Link to="/daily-report" className="underline">
          Daily Report
        </Link>
        .
      </p>
    </div>
  );
  const table = (
    <div className="overflow-x-auto">
      <table className="tlm-table min-w-[640px]">
        <thead>
          <tr>
            <th>Milestone</th>
            <th>Delivery</th>
            <th className="is-num">Amount</th>
          </tr>
        </thead>
        <tbody>
          {milestones.map((title, at) => (
            <tr key={at}>
              <td>
                <TextInput
                  size="sm"
                  aria-label={`Milestone ${at + 1}`}
                  value={title}
                  onChange={(event) => setMilestones(milestones.with(at, event.target.value))}
                />
              </td>
              <td className="whitespace-nowrap">2026-1{at}-15</td>
              <td className="is-num tlm-num">{(at + 1) * 1200}.00</td>
            </tr>
          ))}
        </tbody>
      </table>
      <button type="button" className="tlm-btn btn-ghost mt-2" onClick={() => setMilestones([...milestones, ''])}>
        <Plus className="tlm-i" /> Add milestone
      </button>
    </div>
  );

  return (
    <FormDialog
      title="Edit contract"
      className="w-[900px]"
      isChanged={name !== 'Site redesign' || notes !== '' || milestones !== MILESTONES}
      onClose={onClose}
      save={save}
      foot={
        <FormAction className="btn-ghost text-danger-ink" work={remove}>
          <Trash2 className="tlm-i" /> Delete
        </FormAction>
      }
      actions={
        <FormAction className="btn-secondary" work={save} busyLabel="Sending…">
          Save and send
        </FormAction>
      }
    >
      <FormTabs
        label="Parts of the contract"
        tabs={[
          { title: 'Terms', content: terms },
          { title: 'Milestones', content: table, isWaiting: true },
        ]}
      />
    </FormDialog>
  );
}

interface Visit {
  readonly place: string;
  readonly notes: string;
}

const PARTS = [
  { label: 'Place', fields: ['place'] },
  { label: 'Notes', fields: ['notes'] },
] as const;

/** What was typed outlives a crash; somebody else may have changed the record by then. */
function CrashedForm() {
  const [stored, setStored] = useState<Visit>({ place: 'Oslo', notes: '' });
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <Specimen label="It finds again what was typed before a crash">
      <button type="button" className="tlm-btn btn-secondary" onClick={() => setIsOpen(true)}>
        Edit visit
      </button>
      <button
        type="button"
        className="tlm-btn btn-ghost"
        onClick={() => setStored({ ...stored, notes: `${stored.notes}Bring the map. ` })}
      >
        Change its notes elsewhere
      </button>
      <FadeOut isOpen={isOpen} ms={300}>
        <VisitDialog stored={stored} onSave={setStored} close={close} />
      </FadeOut>
    </Specimen>
  );
}

interface VisitDialogProps {
  readonly stored: Visit;
  readonly onSave: (visit: Visit) => void;
  readonly close: () => void;
}

function VisitDialog({ stored, onSave, close }: VisitDialogProps) {
  const [visit, change, draft] = useFormDraft('Edit visit', stored, { parts: PARTS });

  async function save() {
    onSave(visit);
    draft.forget();
    close();
  }

  return (
    <FormDialog
      title="Edit visit"
      className="w-[480px]"
      isChanged={!isEqualObject(visit, stored)}
      draft={draft}
      onClose={close}
      save={save}
      foot={
        <button type="button" className="tlm-btn btn-ghost" onClick={close}>
          Crash
        </button>
      }
    >
      <TextField name="place" label="Place" value={visit.place} onChange={(place) => change({ place })} isFocused />
      <TextField name="notes" label="Notes" value={visit.notes} onChange={(notes) => change({ notes })} rows={3} />
    </FormDialog>
  );
}

const BLANK: Visit = { place: '', notes: '' };

function AddedVisits() {
  const [places, setPlaces] = useState<readonly string[]>(['Oslo', 'Kiel']);
  const [isOpen, setIsOpen] = useState(false);
  return (
    <Specimen label="A new entry is written above the list" className="max-w-160">
      {isOpen ? (
        <NewVisit onAdd={(place) => setPlaces((now) => [place, ...now])} onClose={() => setIsOpen(false)} />
      ) : (
        <button type="button" className="tlm-btn btn-secondary mb-4" onClick={() => setIsOpen(true)}>
          <Plus className="tlm-i" /> Plan a visit
        </button>
      )}
      <ul className="tlm-rows">
        {places.map((place) => (
          <li key={place} className="tlm-row px-3">
            {place}
          </li>
        ))}
      </ul>
    </Specimen>
  );
}

interface NewVisitProps {
  readonly onAdd: (place: string) => void;
  readonly onClose: () => void;
}

function NewVisit({ onAdd, onClose }: NewVisitProps) {
  const [visit, change, draft] = useFormDraft('Plan a visit', BLANK, { parts: PARTS, isNew: true });

  async function save() {
    if (!visit.place.trim()) return { errors: { place: 'Name the place first.' } };
    await answerAfter(600);
    onAdd(visit.place.trim());
    draft.forget();
    return onClose();
  }

  return (
    <NewEntryForm
      title="Plan a visit"
      saveLabel="Plan"
      busyLabel="Planning…"
      isChanged={!isEqualObject(visit, BLANK)}
      draft={draft}
      save={save}
      failureText="The visit wasn't planned."
      onClose={onClose}
    >
      <TextField name="place" label="Place" value={visit.place} onChange={(place) => change({ place })} isFocused />
      <TextField name="notes" label="Notes" value={visit.notes} onChange={(notes) => change({ notes })} />
    </NewEntryForm>
  );
}
