import { ChevronDown, ChevronRight } from 'lucide-react';
import { useState } from 'react';
import type { NotificationEvent } from '#core/records/operator.ts';

type Reasons = NonNullable<NotificationEvent['notification_reasons']>;

/** Whom an event concerned, who was notified, and what it held. */
export function EventDetails({ event }: { readonly event: NotificationEvent }) {
  const { notification_reasons: reasons = [], users_list, users_to_notify, payload } = event;
  const [isRaw, setIsRaw] = useState(false);
  const Chevron = isRaw ? ChevronDown : ChevronRight;
  return (
    <div className="md:pl-11">
      <h3 className="mb-1 font-semibold">
        {reasons.length > 0 ? 'Per-User Notification Details' : 'Raw Recipient Data (no enriched reasons)'}
      </h3>
      {reasons.length > 0 ? (
        <ReasonTable reasons={reasons} />
      ) : (
        <div className="font-mono leading-5 wrap-anywhere text-ink-2">
          <p>users_list: {asJson(users_list)}</p>
          <p>users_to_notify: {asJson(users_to_notify)}</p>
        </div>
      )}
      <button
        type="button"
        aria-expanded={isRaw}
        className="mt-2 flex min-h-8 items-center gap-1.5 font-medium text-ink-2"
        onClick={() => setIsRaw(!isRaw)}
      >
        <Chevron className="tlm-i tlm-i-14 text-ink-3" />
        Show raw payload
      </button>
      {isRaw && (
        <pre
          // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it scrolls, by the keyboard too
          tabIndex={0}
          role="region"
          aria-label="Raw payload"
          className="tlm-scrollbar mt-1 max-h-80 overflow-auto rounded-control bg-surface px-3.5 py-2.5 font-mono leading-4.5 text-ink-2 select-text"
        >
          {asJson(payload, 2)}
        </pre>
      )}
    </div>
  );
}

const asJson = (value: unknown, indent?: number) => JSON.stringify(value ?? null, null, indent);

const CELL = 'h-auto! border-0! py-1! pr-4! pl-0! text-left align-middle!';

function ReasonTable({ reasons }: { readonly reasons: Reasons }) {
  return (
    <div className="tlm-scrollbar overflow-x-auto">
      <table className="w-auto">
        <thead>
          <tr>
            {['User', 'CU ID', 'Reasons', 'Notified', 'Muted'].map((head) => (
              <th key={head} className={CELL}>
                {head}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {reasons.map(({ user_id, company_user_id, name, reasons: own, notified, muted }, at) => (
            <tr key={at}>
              <td className={CELL}>{name || `User ${user_id}`}</td>
              <td className={CELL}>{company_user_id || '-'}</td>
              <td className={CELL}>
                <span className="flex flex-wrap gap-1">
                  {own.map((reason) => (
                    <span key={reason} className="tlm-badge">
                      {reason}
                    </span>
                  ))}
                </span>
              </td>
              <td className={CELL}>{notified ? <b className="font-semibold">Yes</b> : 'No'}</td>
              <td className={CELL}>{muted ? <b className="font-semibold text-warning-ink">Yes</b> : 'No'}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
