/*
 * Draws the rows for the project's basic settings. The controls read from the fields of
 * useOpenProject and pass a partial object to change as soon as something is typed or picked;
 * there is no submit step here. The text fields go through useTyped, which shows the person's own
 * typing in place of the stored value until the field is left.
 */
import { type CSSProperties, useState } from 'react';
import { DEFAULT_USER_COLOR, lightenColor, readableInk } from '#core/lib/colors.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { ClientPicker } from '../../clients/ClientPicker.tsx';
import { useKnownClients } from '../../clients/useKnownClients.ts';
import { AddPersonAvatar } from '../../people/AddPersonAvatar.tsx';
import { MemberPicker } from '../../people/MemberPicker.tsx';
import { useActiveColleagues } from '../../people/useActiveColleagues.ts';
import { useColleague } from '../../people/useColleague.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { useOpenProject } from '../openProject.ts';
import { useProjectClient } from '../useProjectClient.ts';
import { SettingLine } from './SettingLine.tsx';

const FIELD = 'max-w-105 px-4 py-2';

export function ProjectFields() {
  const { fields, change } = useOpenProject();
  // A failure replaces the picker only while no clients are known; with a list at hand the picker
  // stays usable. Picking a client sets client_id and client_company_id in one change, so the two
  // do not come from different clients.
  const { clients, failure, reload } = useKnownClients();
  return (
    <>
      <SettingLine title="Project name">{(titleId) => <NameField titleId={titleId} />}</SettingLine>
      <SettingLine
        title="Acronym"
        text="Short code (3 letters typically). Used in email subjects, the chat drawer, and other compact lists."
      >
        {(titleId) => <AcronymField titleId={titleId} />}
      </SettingLine>
      <SettingLine title="Client">
        {() =>
          failure && clients.length === 0 ? (
            <FailureNotice onRetry={reload}>{failure}</FailureNotice>
          ) : (
            <ClientPicker
              clients={clients}
              selectedClientId={fields.client_id}
              placeholder="No Client"
              className={`${FIELD} text-14`}
              onSelect={({ id, client_company_id }) => change({ client_id: id, client_company_id })}
            />
          )
        }
      </SettingLine>
      <SettingLine title="Status">{(titleId) => <StatusSelect titleId={titleId} />}</SettingLine>
      <SettingLine title="Default task owner">{() => <DefaultOwner />}</SettingLine>
    </>
  );
}

/** What is typed stays as it is until the field is left: meanwhile a save may tidy up its spaces. */
function useTyped(value: string, onType: (text: string) => void) {
  // Undefined means that nobody is typing, which is not the same as ''. When a name is cleared,
  // the ?? keeps the empty text, and the stored name does not spring back.
  const [typed, setTyped] = useState<string>();
  const type = (text: string) => {
    setTyped(text);
    onType(text);
  };
  // If 'Trail map ' is typed and the stored value becomes 'Trail map', the field still shows the
  // space, so the next word does not stick to the last. Leaving the field shows the stored value
  // again.
  return { type, field: { value: typed ?? value, onBlur: () => setTyped(undefined) } };
}

function NameField({ titleId }: { readonly titleId: string }) {
  const { fields, change } = useOpenProject();
  const { type, field } = useTyped(fields.name, (name) => change({ name }));
  return (
    <TextInput
      {...field}
      aria-labelledby={titleId}
      placeholder="Project name"
      className={FIELD}
      onChange={({ target }) => type(target.value)}
    />
  );
}

function AcronymField({ titleId }: { readonly titleId: string }) {
  const { fields, change } = useOpenProject();
  // A missing acronym becomes '', which keeps the input controlled.
  const { type, field } = useTyped(fields.acronym ?? '', (acronym) => change({ acronym }));
  const client = useProjectClient();
  // While an input method is composing, the text is passed on as it stands, since rewriting the
  // field's value would disturb the composition. The capitals follow when the composition ends.
  return (
    <TextInput
      {...field}
      aria-labelledby={titleId}
      placeholder="ACR"
      autoComplete="off"
      className={`${FIELD} w-24 text-center font-mono`}
      style={{ outlineColor: client?.color || DEFAULT_USER_COLOR }}
      onChange={({ target, nativeEvent }) =>
        type((nativeEvent as InputEvent).isComposing ? target.value : inCapitals(target))
      }
      onCompositionEnd={({ currentTarget }) => type(inCapitals(currentTarget))}
    />
  );
}

/** Changes the letters where they stand, so that the cursor stays there. */
function inCapitals(field: HTMLInputElement): string {
  // Must be read before the value is set, as that can send the cursor to the end. An x typed
  // between A and B gives 'AxB' with the cursor at 2; afterwards it is 'AXB' with the cursor still
  // at 2.
  const { selectionStart, selectionEnd } = field;
  field.value = field.value.toUpperCase();
  field.setSelectionRange(selectionStart, selectionEnd);
  // The same text goes into the state as already stands in the field, so React has no reason to
  // write it again and move the cursor.
  return field.value;
}

/**
 * Keyed by the status type, so a status added there does not compile until it has colours here.
 */
const STATUS_COLORS: Readonly<Record<Project['status'], readonly [ground: string, ink: string]>> = {
  open: ['#e8f5e9', '#2e7d32'],
  closed: ['#ffebee', '#c62828'],
};

function StatusSelect({ titleId }: { readonly titleId: string }) {
  const { fields, change } = useOpenProject();
  const isDark = useSelect('dark', Boolean);
  // An empty or missing status is shown as open, which also guarantees a pair of colours below.
  const status = fields.status || 'open';
  const [light, ink] = STATUS_COLORS[status];
  // In the dark theme the ground is derived from the ink and the light ground is not used. The
  // text colour is worked out last, because it has to be readable on whichever ground was chosen.
  const ground = isDark ? lightenColor(ink, 0.8, true) : light;
  const style: CSSProperties = { backgroundColor: ground, color: readableInk(ink, ground) };
  return (
    <SelectInput
      savesAtOnce
      aria-labelledby={titleId}
      className={`${FIELD} w-40`}
      style={style}
      value={status}
      onChange={({ target }) => change({ status: target.value as Project['status'] })}
    >
      <option value="open">Open</option>
      <option value="closed">Closed</option>
    </SelectInput>
  );
}

/** Who owns the tasks that nobody gives an owner. */
function DefaultOwner() {
  const { fields, change } = useOpenProject();
  // Looked up by id, apart from the active colleagues offered for choosing. Without a result the
  // trigger shows the avatar for adding a person.
  const owner = useColleague(fields.default_task_owner);
  const [isOpen, setIsOpen] = useState(false);
  const people = useActiveColleagues();
  return (
    <MemberPicker
      users={people}
      isGroup={false}
      multiSelect={false}
      checked={fields.default_task_owner}
      visible={isOpen}
      setVisible={setIsOpen}
      onSelectItem={({ id }) => {
        // The picker's visibility is held here, so a choice has to close it as well.
        change({ default_task_owner: id });
        setIsOpen(false);
      }}
      renderTrigger={() =>
        owner ? <UserAvatar user={owner} /> : <AddPersonAvatar label="Choose the default task owner" />
      }
    />
  );
}
