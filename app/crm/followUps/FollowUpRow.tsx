/*
 * Draws one follow-up as a single button: who it is, the local time there, the plan with the steps
 * that are due, and where the lead stands in its sequence. The lead may be unknown; then the first
 * step supplies the names, and the local time and the plan are left out. What depends on the clock
 * is worked out anew at each render rather than kept, so it is right as long as the row renders
 * with the minute.
 */
import { type CSSProperties, memo } from 'react';
import { callWindow, leadLocalTime, notYetTheirTimeOfDay } from '#core/crm/leadTime.ts';
import { lightenColor } from '#core/lib/colors.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { countSequenceDay } from '#core/lib/leads/sequenceDays.ts';
import { dayIn } from '#core/lib/time.ts';
import type { DueStep, Lead } from '#core/records/lead.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useMinute } from '#ui/hooks/useMinute.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { activityIcons } from '../activityIcons.ts';
import { CALL_TONE_BADGES } from '../callToneBadges.ts';
import { DayChip } from '../DayChip.tsx';
import type { FollowUp } from './followUps.ts';
import { planLine } from './planLine.ts';

interface FollowUpRowProps extends FollowUp {
  readonly onOpen: (id: Lead['id']) => void;
}

/**
 * Keyed by the tone that planLine gives: a new tone there needs a class here.
 */
const PLAN_TONES = {
  late: 'font-medium text-danger-ink',
  today: 'font-medium text-warning-ink',
  quiet: '',
  clear: 'text-success-ink',
} as const;

/**
 * One lead: who it is, which time it is there, and what is to be done. A click opens it. Lists that were loaded again draw
 * only those that have changed.
 */
export const FollowUpRow = memo(function FollowUpRow({ id, lead, steps, onOpen }: FollowUpRowProps) {
  // The memo holds back renders from the list while the props are equal, so the row has to follow
  // the minute itself.
  useMinute(); // local times, and what follows from them
  const isDark = useSelect('dark', Boolean);
  // Rests on a rule for whoever builds a FollowUp: without a lead there is at least one step.
  const name = lead ? lead.name : steps[0]!.lead_name;
  const company = lead ? lead.company_name : steps[0]!.company_name;
  // May be undefined for a known lead too: one on a sequence with steps due needs no line besides
  // them.
  const plan = lead && planLine(lead, steps.length > 0);
  // Tinted when nothing is asked of the person. "Nothing left today." has the tone clear and no
  // steps, so it is tinted; "No next action." has the tone today and is not.
  const isInHand = steps.length === 0 && (plan?.tone === 'clear' || plan?.tone === 'quiet');
  // The cast is needed because CSSProperties does not know custom properties.
  const tint = isInHand ? ({ '--tint': lightenColor('#22a06b', 0.93, isDark) } as CSSProperties) : undefined;
  return (
    <button
      type="button"
      className="tlm-row grid! min-h-14! w-full grid-cols-[minmax(0,1fr)_auto] items-start! gap-x-3! gap-y-1.5! p-3! text-left @4xl:grid-cols-[minmax(0,272px)_176px_minmax(0,1fr)_96px] @4xl:gap-x-5! @4xl:px-4! @4xl:py-2!"
      style={tint}
      onClick={() => onOpen(id)}
    >
      <span className={`min-w-0 ${name && company ? '' : '@4xl:pt-2'}`}>
        <b className="block truncate text-14 leading-5 font-semibold">{name || company || 'Unnamed'}</b>
        {name && company && <span className="block truncate text-12 leading-4 text-ink-3">{company}</span>}
      </span>
      <span className="max-w-full min-w-0 justify-self-start @max-4xl:order-1 @max-4xl:col-span-2 @max-4xl:empty:hidden @4xl:mt-2">
        {lead && <LocalTime lead={lead} />}
      </span>
      <span className="min-w-0 @max-4xl:order-2 @max-4xl:col-span-2 @4xl:pt-[7px]">
        {plan && <span className={`block leading-[22px] wrap-anywhere ${PLAN_TONES[plan.tone]}`}>{plan.text}</span>}
        {steps.map((step) => (
          <Step key={step.step_id} step={step} lead={lead} />
        ))}
      </span>
      <span className="justify-self-end @4xl:mt-2">
        <Standing lead={lead} day={steps[0]?.lead_day} />
      </span>
    </button>
  );
}, isEqualObject);

/** What the lead's clocks show, in the colour that says whether to call. */
function LocalTime({ lead }: { readonly lead: Lead }) {
  const local = leadLocalTime(lead);
  const call = callWindow(lead);
  // The time makes the text, the call window its colour and tooltip, so both are needed. Null
  // leaves the span around it empty, which hides it in the narrow layout.
  if (!local || !call) return null;
  return (
    <HoverTooltip text={`${call.label} · ${call.zone}`} className="flex">
      <span className={`tlm-badge min-w-0 ${CALL_TONE_BADGES[call.tone]}`}>
        <span className="tlm-num">{local.time}</span>
        {lead.city && <span className="truncate">· {lead.city}</span>}
      </span>
    </HoverTooltip>
  );
}

/**
 * One due step: its icon, what to do, and when. A step without a label shows its channel, so one
 * that is not known here still says something; the office badge is for calls alone.
 */
function Step({ step, lead }: { readonly step: DueStep; readonly lead: Lead | undefined }) {
  const { channel, label, time_of_day, phone_type } = step;
  const Icon = activityIcons[channel] ?? activityIcons.sms; // a server may know more of them
  // Without the lead there is no clock to compare with, and the step is drawn as one for now.
  const isLater = lead !== undefined && notYetTheirTimeOfDay(step, lead);
  return (
    <span className="grid min-h-[22px] grid-cols-[14px_minmax(0,1fr)_auto] items-center gap-2 @4xl:grid-cols-[14px_minmax(0,300px)_1fr]">
      <Icon className="tlm-i tlm-i-14 text-ink-3" />
      <span className="flex min-w-0 items-center gap-1.5">
        <span className="truncate">{label || channel}</span>
        {channel === 'call' && phone_type === 'office' && (
          <span className="tlm-badge h-[18px] flex-none bg-transparent text-warning-ink inset-ring inset-ring-warning-ink">
            Office
          </span>
        )}
      </span>
      <span className={`text-12 leading-4 text-ink-3 ${isLater ? 'italic' : ''}`}>
        {isLater && 'their '}
        {time_of_day || 'today'}
      </span>
    </span>
  );
}

interface StandingProps {
  readonly lead: Lead | undefined;
  /** Of the sequence, as the server counts it. */
  readonly day: number | undefined;
}

function Standing({ lead, day }: StandingProps) {
  // An unknown lead is listed because of its steps, so it gets the chip of a sequence; a known one
  // needs a cadence_id for that.
  if (!lead || lead.cadence_id) {
    // The server's day comes with a due step and goes first. With no step due, the day is counted
    // from the start of the cadence.
    const counted = day ?? countSequenceDay(lead?.cadence_started_on, dayIn(0));
    return <DayChip day={counted} lastDay={lead?.sequence_last_day} />;
  }
  // Off a sequence, one connection at whatever time is enough for the badge.
  return lead.last_connected_at ? (
    <span className="tlm-badge bg-success text-white">Connected</span>
  ) : (
    <span className="text-12 leading-5 text-ink-3">No sequence</span>
  );
}
