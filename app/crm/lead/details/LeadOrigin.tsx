/*
 * Sums up in one line where a lead came from, with the picture and headline of the advert if there
 * are any, and the notes below. It only reads the open lead and changes nothing.
 */
import { LEAD_SOURCES } from '#core/crm/leadStages.ts';
import { safeLink } from '#core/lib/links.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { OpenLead } from '../useOpenLead.ts';

/** Where the lead came from, and what is worth remembering about them. */
export function LeadOrigin({ open: { lead, creative } }: { readonly open: OpenLead }) {
  const { source, source_detail, ad_set, ad_creative, notes } = lead;
  // Without a creative, or with an address that gives no link, there is no picture and the text
  // stands alone.
  const picture = safeLink(creative?.image_url);
  // A source that the list lacks is shown as it is stored.
  const name = LEAD_SOURCES.find(({ value }) => value === source)?.label ?? source;
  // Empty parts are dropped before joining, so a lead with only a source and an ad set reads as
  // those two with one dot between them.
  return (
    <section className="flex flex-col gap-2.5 wrap-anywhere">
      <div className="flex gap-3 text-12 leading-[18px] text-ink-2">
        {picture && (
          <img
            src={picture}
            alt=""
            referrerPolicy="no-referrer"
            className="size-12 flex-none rounded-control object-cover"
          />
        )}
        <p className="min-w-0 overflow-clip">
          {withoutDirectionMarks([name, source_detail, ad_set, ad_creative].filter(Boolean).join(' · '))}
          {creative?.headline && <span className="block text-ink">“{creative.headline}”</span>}
        </p>
      </div>
      {notes && <p className="overflow-clip whitespace-pre-wrap">{notes}</p>}
    </section>
  );
}
