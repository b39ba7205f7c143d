import { ChevronDown, ChevronRight, ThumbsDown, ThumbsUp } from 'lucide-react';
import type { CallAidEntry } from '#core/records/lead.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import type { OpenLead } from '../lead/useOpenLead.ts';
import { EntryNote } from './EntryNote.tsx';
import { shortTitle } from './shortTitle.ts';
import { useEntryMark } from './useEntryMark.ts';
import type { LeadCallAid } from './useLeadCallAid.ts';

interface SpokenEntryProps {
  readonly id: number;
  readonly entry: CallAidEntry;
  readonly open: OpenLead;
  readonly request: LeadCallAid['request'];
  /** On how many calls. */
  readonly landed: number;
  readonly isOpen: boolean;
  readonly onToggle: () => void;
}

const MARKS = [
  { mark: 'up', Icon: ThumbsUp, label: 'Landed on this call' },
  { mark: 'down', Icon: ThumbsDown, label: "Didn't land" },
] as const;
const LANDED = 'relative z-1 -mx-2 rounded-control px-2 shadow-[inset_0_0_0_1.5px_var(--tlm-primary-ink)]';

/** One thing to say on the call, and how it went down. */
export function SpokenEntry({ id, entry, open, request, landed, isOpen, onToggle }: SpokenEntryProps) {
  const { mark, markAs } = useEntryMark(open.lead.id, id, request);
  const title = shortTitle(entry.title);
  const Chevron = isOpen ? ChevronDown : ChevronRight;
  return (
    <li className={mark === 'up' ? LANDED : 'border-t border-line'}>
      <div className="flex min-h-11 items-center gap-1">
        <button
          type="button"
          aria-expanded={isOpen}
          className={`flex min-h-11 min-w-0 flex-1 items-center gap-2 text-left ${mark === 'down' ? 'text-ink-3' : 'font-medium'}`}
          onClick={onToggle}
        >
          <Chevron className="tlm-i tlm-i-14 flex-none text-ink-3" />
          <span className={isOpen ? 'py-2 whitespace-pre-line wrap-anywhere' : 'truncate'}>
            {isOpen ? entry.title : title}
          </span>
        </button>
        {landed > 0 && (
          <span className="tlm-num text-12 text-ink-3" title={`Landed on ${landed} ${landed === 1 ? 'call' : 'calls'}`}>
            {landed}
          </span>
        )}
        {MARKS.map((one) => (
          <IconButton
            key={one.mark}
            Icon={one.Icon}
            label={one.label}
            subject={title}
            aria-pressed={mark === one.mark}
            className="btn-sm text-ink-3 aria-pressed:bg-primary-tint aria-pressed:text-primary-ink"
            onClick={() => void markAs(one.mark)}
          />
        ))}
      </div>
      {isOpen && (
        <div className="ml-5.5 pb-3">
          <dl>
            {entry.blocks.map(({ label, text }, at) => (
              <div key={at} className="mb-2.5">
                <dt className="text-11 font-medium text-ink-3">{label}</dt>
                <dd className="text-14 leading-5.5 whitespace-pre-line wrap-anywhere">{text}</dd>
              </div>
            ))}
          </dl>
          <EntryNote open={open} entryId={id} title={title} />
        </div>
      )}
    </li>
  );
}
