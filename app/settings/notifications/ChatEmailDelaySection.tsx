/*
 * Lets the person set two waits in minutes and saves one when its field is left. Until the delays
 * are loaded, Delays draws its row with skeletons; then TypedDelays fills the same row with
 * inputs. What is typed lives in a kept field for each name. Leaving it runs leave, which fetches
 * the newest pair, puts the typed value over it and sends both. Fields flagged isBack get a Save
 * button that goes through leave as well.
 */
import type { ReactNode } from 'react';
import { withoutStandIns } from '#core/records/record.ts';
import type { ChatEmailDelays } from '#core/records/settings.ts';
import { getChatEmailDelays, setChatEmailDelays } from '#core/services/preferences.ts';
import { KeptFieldsNotice } from '#ui/forms/KeptFieldsNotice.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { type KeptField, useKeptField } from '#ui/forms/useKeptField.ts';
import type { SettingState } from '#ui/hooks/useSetting.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

const FIELDS = [
  { name: 'regular', label: 'Regular tasks' },
  { name: 'urgent', label: 'Urgent / high' },
] as const;

interface ChatEmailDelaySectionProps {
  /** None while they are loading. */
  readonly delays: ChatEmailDelays | undefined;
  readonly save: SettingState<ChatEmailDelays>['save'];
}

/** How long a message waits to be read before it is mailed. */
export function ChatEmailDelaySection({ delays, save }: ChatEmailDelaySectionProps) {
  return (
    <div className="border-t border-line py-2.5 first:border-0 first:pt-0">
      <h3 className="font-medium">Delay chat emails</h3>
      <p className="text-12 leading-[18px] text-ink-3">
        Wait this many minutes before emailing about a task chat message. During the wait, if you read it in-app (push
        notifications fire immediately), the email is canceled. Set to 0 to email immediately.
      </p>
      {delays ? (
        <TypedDelays delays={delays} save={save} />
      ) : (
        <Delays>{() => <span className="tlm-skeleton h-8 w-16 pointer-coarse:h-10" />}</Delays>
      )}
    </div>
  );
}

/** Each is saved whenever its field is left. */
function TypedDelays({ delays, save }: ChatEmailDelaySectionProps & { readonly delays: ChatEmailDelays }) {
  // The record type demands a field for every key of ChatEmailDelays, so a new delay doesn't
  // compile without one. The hooks are written out one by one because their order must be the same
  // in each render.
  const fields: Readonly<Record<keyof ChatEmailDelays, KeptField>> = {
    regular: useKeptField('Email delay of regular tasks', String(delays.regular)),
    urgent: useKeptField('Email delay of urgent tasks', String(delays.urgent)),
  };
  // A field whose save is under way no longer counts as unsaved, so it doesn't keep the guard up.
  const typed = Object.values(fields).filter(({ from, isSaving }) => from !== undefined && !isSaving);
  useUnsavedChangesGuard(typed.length > 0, undefined, false, () => typed.forEach(({ forget }) => forget()));

  async function leave(name: keyof ChatEmailDelays) {
    // The text is a whole number already: the input parses each change and turns an emptied field
    // into 0, which stands for mailing at once.
    const { text, from } = fields[name];
    // A field without a from adds nothing of its own, so leaving it can't put the value shown here
    // over a newer one. With 15 typed under urgent, own is { urgent: 15 }.
    const own = from === undefined ? {} : { [name]: Number(text) };
    // Set within the request and handed on by the last argument of save, since the full pair is
    // known only after the fetch. It stays undefined if the fetch fails.
    let whole: ChatEmailDelays | undefined;
    await fields[name].save(async () => {
      const answer = await save(
        own,
        async () => {
          // Both are sent together, and the other may have been changed on another device.
          const newest = await getChatEmailDelays(new AbortController().signal);
          // Without the newest pair nothing is sent, as the other delay might be overwritten with
          // an old value.
          if (!newest.success) return newest;
          // Later spreads win: the loaded delays fill what the fetched record lacks, and the typed
          // value goes over both. If 10 and 5 were loaded, the server now has 20 and 5, and 15 was
          // typed under urgent, then 20 and 15 are sent.
          const { regular, urgent } = { ...delays, ...withoutStandIns(newest), ...own };
          whole = { regular, urgent };
          return setChatEmailDelays(regular, urgent);
        },
        () => whole,
      );
      if (answer.success) toastSuccess('Email delay updated', { toastId: 'email delay' });
      else toastFailure(answer, "Couldn't save");
    });
  }

  const back = FIELDS.filter(({ name }) => fields[name].isBack && !fields[name].isSaving);
  return (
    <>
      <div className="mt-2">
        <KeptFieldsNotice fields={Object.values(fields)} />
      </div>
      <Delays
        action={
          back.length > 0 && (
            <button
              type="button"
              className="tlm-btn btn-secondary btn-sm"
              onClick={() => back.forEach(({ name }) => void leave(name))}
            >
              Save
            </button>
          )
        }
      >
        {(name) => (
          <TextInput
            type="number"
            size="sm"
            min={0}
            max={60}
            className="tlm-num w-16 text-center"
            value={fields[name].text} // as a number, the 0 of an emptied field would stay before what is typed next
            onChange={({ target }) => fields[name].type(String(Number.parseInt(target.value, 10) || 0))}
            onBlur={() => void leave(name)}
          />
        )}
      </Delays>
    </>
  );
}

interface DelaysProps {
  readonly action?: ReactNode;
  readonly children: (name: keyof ChatEmailDelays) => ReactNode;
}

/**
 * Takes a function of the field's name as its children, so that inputs and skeletons share the
 * labels, their order and the layout.
 */
function Delays({ action, children }: DelaysProps) {
  return (
    <div className="mt-2 flex flex-wrap items-center gap-x-6 gap-y-2">
      {FIELDS.map(({ name, label }) => (
        <label key={name} className="flex items-center gap-2">
          {label}
          {children(name)}
          min
        </label>
      ))}
      {action}
    </div>
  );
}
