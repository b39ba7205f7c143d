/*
 * Lays out the editable fields of a lead in one grid. Those with a fixed set of answers are
 * choices that send a single changed field through the open lead. The others are typed: they get
 * the lead itself and a callback for text that could not be saved. No state is kept here, so what
 * is shown comes from the lead that is passed in.
 */
import { LEAD_SOURCES, PHONE_TYPES } from '#core/crm/leadStages.ts';
import { zoneFromPhone } from '#core/lib/leads/zoneFromPhone.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { ChoiceField } from './ChoiceField.tsx';
import { TypedField } from './TypedField.tsx';

/**
 * Suggestions for the timezone field. The first one is also its placeholder when the phone number
 * gives no zone, so the order matters there.
 */
const TIME_ZONES = [
  'America/New_York',
  'America/Chicago',
  'America/Denver',
  'America/Phoenix',
  'America/Los_Angeles',
  'America/Anchorage',
  'Pacific/Honolulu',
  'Europe/London',
  'Europe/Dublin',
  'Europe/Berlin',
  'Asia/Tokyo',
  'Australia/Sydney',
];

/**
 * A select needs an option for “no type”. Empty text stands for it: a lead with null shows “Not
 * set”, and picking that sends empty text, not null.
 */
const NUMBER_TYPES = [{ value: '', label: 'Not set' } as const, ...PHONE_TYPES];
/**
 * Shared by both questions below. Null is a real answer here: picking it sends null and so takes
 * back an earlier yes or no.
 */
const UNKNOWN = { value: null, label: 'Nobody has checked' };
/**
 * The values are true, false and null themselves, not text; the choice field finds them again by
 * index, so they reach the lead unchanged.
 */
const IS_MOBILE = [
  UNKNOWN,
  { value: true, label: 'Yes, texts reach them' },
  { value: false, label: 'No, it is a landline' },
];
/**
 * A no here is about the number as a whole, while a no above only rules out texts.
 */
const REACHES = [
  UNKNOWN,
  { value: true, label: 'Yes, they answer on it' },
  { value: false, label: 'No, stop using this number' },
];

interface LeadFieldsProps {
  readonly open: OpenLead;
  /** Called when something typed could not be saved. */
  readonly onLeft: () => void;
}

/** All that people know of a lead, as fields that save one by one. */
export function LeadFields({ open: { lead, change }, onLeft }: LeadFieldsProps) {
  // Spread into each typed field, so that all of them work on the same lead and report unsaved
  // text to the same place.
  const typed = { lead, onLeft };
  return (
    <div className="mb-5 grid grid-cols-3 gap-x-4 gap-y-3 border-b border-line pb-5 *:min-w-0 max-[1000px]:grid-cols-2 max-[1000px]:*:self-end [&_.input-label]:mb-1 [&_.input-label]:text-12">
      <TypedField {...typed} name="name" label="Name" />
      <TypedField {...typed} name="company_name" label="Company" />
      <TypedField {...typed} name="email" label="Email" type="email" />
      <TypedField {...typed} name="phone" label="Phone" type="tel" />
      <ChoiceField
        name="phone_type"
        label="Number type"
        value={lead.phone_type ?? ''}
        choices={NUMBER_TYPES}
        onChoose={(phone_type) => void change({ phone_type })}
      />
      <ChoiceField
        name="phone_confirmed_mobile"
        label="Confirmed mobile"
        value={lead.phone_confirmed_mobile}
        choices={IS_MOBILE}
        onChoose={(phone_confirmed_mobile) => void change({ phone_confirmed_mobile })}
      />
      <ChoiceField
        name="phone_reachable"
        label="Does the number reach them?"
        value={lead.phone_reachable}
        choices={REACHES}
        onChoose={(phone_reachable) => void change({ phone_reachable })}
      />
      <ChoiceField
        name="source"
        label="Source"
        value={lead.source}
        choices={LEAD_SOURCES}
        onChoose={(source) => void change({ source })}
      />
      <TypedField {...typed} name="source_detail" label="Came from" placeholder="Campaign or list" />
      <TypedField {...typed} name="website" label="Website" />
      <TypedField {...typed} name="city" label="City" />
      <TypedField
        {...typed}
        name="timezone"
        label="Timezone"
        placeholder={zoneFromPhone(lead.phone) ?? TIME_ZONES[0]}
        suggestions={TIME_ZONES}
      />
      <TypedField {...typed} name="ad_set" label="Ad set" />
      <TypedField {...typed} name="ad_creative" label="Creative" />
      <TypedField
        {...typed}
        name="notes"
        label="Notes"
        rows={4}
        className="col-span-full"
        placeholder="Anything worth remembering about them"
        hint="Standing notes about the lead. What happened on a specific call goes below."
      />
      <TypedField {...typed} name="next_activity_at" label="Next activity" type="date" />
      <TypedField {...typed} name="next_activity_time" label="Time" type="time" />
      <TypedField {...typed} name="next_activity" label="What's next" placeholder="Send proposal" />
    </div>
  );
}
