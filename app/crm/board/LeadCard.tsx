import { Clock, ClockAlert, Mail, Phone } from 'lucide-react';
import { memo } from 'react';
import { formatAtClock } from '#core/crm/formatClock.ts';
import { leadPerson, leadTitle } from '#core/crm/leadName.ts';
import { nextActivityTone } from '#core/crm/nextActivity.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { readDay } from '#core/lib/time.ts';
import type { Lead } from '#core/records/lead.ts';
import { useToday } from '#ui/hooks/useToday.ts';

interface LeadCardProps {
  readonly lead: Lead;
}

const TONES = {
  late: 'font-semibold text-danger-ink',
  today: 'font-semibold text-warning-ink',
  quiet: 'text-ink-3',
} as const;
const LINE = 'flex items-center gap-1.5';

/** What the board shows of a lead. A list that was loaded again draws only those that have changed. */
export const LeadCard = memo(
  function LeadCard({ lead }: LeadCardProps) {
    const { email, phone, source_detail, next_activity, next_activity_at, next_activity_time } = lead;
    const person = leadPerson(lead);
    const day = readDay(next_activity_at);
    useToday(); // by which an activity gets late
    const tone = nextActivityTone(lead);
    const Mark = tone === 'quiet' ? Clock : ClockAlert;
    return (
      <div className="overflow-clip text-12 leading-[18px] text-ink-3">
        <p className="text-13 leading-5 font-semibold wrap-anywhere text-ink">{leadTitle(lead)}</p>
        {person && <p className="wrap-anywhere text-ink">{person}</p>}
        {email && (
          <p className={LINE}>
            <Mail className="tlm-i tlm-i-12" />
            <span className="truncate">{email}</span>
          </p>
        )}
        {phone && (
          <p className={LINE}>
            <Phone className="tlm-i tlm-i-12" />
            <span className="truncate">{phone}</span>
          </p>
        )}
        {source_detail && <p className="truncate">via {source_detail}</p>}
        {day && (
          <p className={`mt-1.5 border-t border-line pt-1.5 ${LINE} ${TONES[tone]}`}>
            <Mark className="tlm-i tlm-i-12" />
            <span className="line-clamp-2 min-w-0 wrap-anywhere">
              {day.format('MMM D')}
              {formatAtClock(next_activity_time)} · {next_activity || 'Follow up'}
            </span>
          </p>
        )}
      </div>
    );
  },
  (before, now) => isEqualObject(before.lead, now.lead),
);
