/*
 * Draws a stored login as a card: its head, the values to copy, the notes with the history, and
 * the one-time code beside them. Empty parts are left out, so a login with nothing but a label
 * shows its head alone. The row changes nothing itself: Edit and Delete go up through the
 * callbacks that it spreads onto the head. The one state here is whether the history is unfolded.
 */
import { History } from 'lucide-react';
import { useState } from 'react';
import { readInstant } from '#core/lib/time.ts';
import { ValueLine } from '#ui/forms/ValueLine.tsx';
import { OneTimeCode } from '../code/OneTimeCode.tsx';
import { copyEntryText } from '../copyEntryText.ts';
import type { LoginEntry } from '../entries/entries.ts';
import { EntryHead } from './EntryHead.tsx';
import type { EntryRowProps } from './EntryList.tsx';

/**
 * The dots have fixed numbers, 12 for a password and 6 for a sensitive field, so they do not tell
 * how long the text is. A custom field without a key goes by the name "Value".
 */
export function LoginRow({ entry, ...actions }: EntryRowProps<LoginEntry>) {
  const { label, username, password, totp_secret, notes, custom_fields = [], history, isPersonal } = entry;
  return (
    <article className={`@container tlm-card ${isPersonal ? 'bg-canvas' : ''}`}>
      <div className="pt-2 pr-2 pl-4">
        <EntryHead label={label} isPersonal={isPersonal} {...actions} />
      </div>
      <div className="grid grid-cols-[minmax(0,1fr)_auto] @max-lg:grid-cols-[minmax(0,1fr)]">
        <div className="pt-1 pr-2 pb-3 pl-4 @max-lg:row-start-2">
          <dl>
            {username && <ValueLine label="Username" value={username} copy={copyEntryText} />}
            {password && <ValueLine label="Password" value={password} dots={12} copy={copyEntryText} />}
            {custom_fields.map(({ key, value, sensitive }, at) => (
              <ValueLine
                key={at}
                label={key || 'Value'}
                term={`${key || 'Value'}:`}
                value={value}
                dots={sensitive ? 6 : undefined}
                canReveal={false}
                copy={copyEntryText}
              />
            ))}
          </dl>
          {(notes || history.length > 0) && (
            <div className="mt-1.5 mr-2 border-t border-line pt-2.5 text-12/4.5 text-ink-2">
              {notes && <p className="wrap-anywhere whitespace-pre-wrap">{notes}</p>}
              {history.length > 0 && <EntryHistory history={history} />}
            </div>
          )}
        </div>
        {totp_secret && <OneTimeCode secret={totp_secret} />}
      </div>
    </article>
  );
}

/**
 * The state is lost with the row, so the history is folded again once a form has stood in the
 * row's place. Lines are keyed by position, since two of them may have the same time and label. A
 * time that cannot be read leaves the date empty, and the label still shows.
 */
function EntryHistory({ history }: Pick<LoginEntry, 'history'>) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <button
        type="button"
        className="tlm-target mt-1 inline-flex items-center gap-1 font-medium text-ink-3 hover:text-ink"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <History className="tlm-i tlm-i-12" />
        History ({history.length})
      </button>
      {isOpen && (
        <ul className="tlm-scrollbar mt-1 max-h-24 overflow-y-auto">
          {history.map(({ modified_at, label }, at) => (
            <li key={at} className="wrap-anywhere">
              {readInstant(modified_at)?.toDate().toLocaleDateString()} — {label || 'untitled'}
            </li>
          ))}
        </ul>
      )}
    </>
  );
}
