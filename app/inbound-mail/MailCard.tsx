/*
 * Draws one inbound mail and, while it is open, a small form to place it on a task or dismiss it.
 * The card keeps no state: the typed task id and the busy flag come in as props, and typing,
 * placing and dismissing go out through callbacks. Enter in the field and a press of the button
 * both run through place, which does nothing while the mail is busy.
 */
import type { FormEvent } from 'react';
import { readInstant } from '#core/lib/time.ts';
import type { InboundMailMessage } from '#core/records/operator.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { isOpen } from './settleMail.ts';

/**
 * Badge colours by status; one that isn't listed gets badge-warning. A dismissed mail keeps the
 * colour of its status, though the badge reads “dismissed”.
 */
const COLORS: Readonly<Record<string, string>> = { attached: 'badge-success', rejected: 'badge-danger' };

interface MailCardProps {
  readonly mail: InboundMailMessage;
  readonly isBusy: boolean;
  /** As it is typed. */
  readonly taskId: string;
  readonly onType: (taskId: string) => void;
  readonly onPlace: () => void;
  readonly onDismiss: () => void;
}

/** A mail as it came, and where it can go. */
export function MailCard({ mail, isBusy, taskId, onType, onPlace, onDismiss }: MailCardProps) {
  const { status, dismissed_at, from_address, created_at, reason, delivered_to, body } = mail;
  const subject = mail.subject || '(no subject)';
  // The busy check is needed because aria-disabled merely announces the state: it stops neither a
  // press nor Enter.
  const place = () => isBusy || onPlace();
  // Without preventDefault the browser would submit the form and load the page anew. Both buttons
  // are of type “button”, so Enter submits only as long as the form has a single text field.
  const placeByEnter = (event: FormEvent) => {
    event.preventDefault();
    place();
  };
  // The accessible name is made from label and subject, as the same two labels stand on many
  // cards. aria-disabled, unlike disabled, lets the button keep the focus while its mail is being
  // settled.
  const button = (label: string, press: () => unknown) =>
    ({
      type: 'button',
      'aria-disabled': isBusy,
      'aria-label': rowLabel(label, subject),
      children: label,
      ...oncePerPress(() => void press()),
    }) as const;
  // bdi keeps text of unknown direction, such as a right-to-left subject, from reordering the
  // words around it.
  return (
    <article aria-busy={isBusy} className="tlm-card overflow-clip px-4 pt-3.5 pb-4">
      <div className="flex items-center gap-x-2.5 gap-y-1 max-md:flex-wrap">
        <span className={`tlm-badge ${COLORS[status] ?? 'badge-warning'}`}>{dismissed_at ? 'dismissed' : status}</span>
        <h2 className="line-clamp-2 min-w-0 font-medium wrap-anywhere md:line-clamp-1" title={subject}>
          <bdi>{subject}</bdi>
        </h2>
        <small
          className="max-w-full truncate text-12 text-ink-3 md:max-w-1/3 md:flex-none"
          title={from_address ?? undefined}
        >
          from <bdi>{from_address || 'unknown'}</bdi>
        </small>
        <small className="ml-auto flex-none text-12 text-ink-3">
          {readInstant(created_at)?.format('MMM D, h:mma')}
        </small>
      </div>
      <p className="mt-1 line-clamp-3 text-12 wrap-anywhere text-ink-3 empty:hidden">
        {reason && <bdi>{reason}</bdi>}
        {reason && delivered_to && ' · '}
        {delivered_to && (
          <>
            sent to <bdi>{delivered_to}</bdi>
          </>
        )}
      </p>
      {body && (
        <div
          // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it scrolls, by the keyboard too
          tabIndex={0}
          role="region"
          aria-label={rowLabel('Text', subject)}
          dir="auto"
          className="tlm-scrollbar mt-2.5 max-h-35 overflow-auto rounded-control bg-canvas px-3.5 py-2.5 wrap-anywhere whitespace-pre-wrap text-ink-2 select-text focus-visible:-outline-offset-2"
        >
          {body}
        </div>
      )}
      {isOpen(mail) && (
        <form className="mt-2.5 flex flex-wrap gap-2" onSubmit={placeByEnter}>
          <TextInput
            size="sm"
            placeholder="Task id this belongs to"
            aria-label={rowLabel('Task id this belongs to', subject)}
            className="max-w-80 flex-1 max-md:max-w-none max-md:basis-full"
            value={taskId}
            onChange={({ target }) => onType(target.value)}
          />
          <button {...button('Place on task', place)} className="tlm-btn btn-primary" />
          <button {...button('Dismiss', () => isBusy || onDismiss())} className="tlm-btn btn-ghost" />
        </form>
      )}
    </article>
  );
}
