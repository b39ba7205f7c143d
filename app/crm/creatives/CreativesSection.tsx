/*
 * Loads the creatives and lists them in a folded section where each can be edited. The names that
 * the leads carry make up the key of the request, so leads from other ads bring a new load. A
 * saved creative is put into the loaded list in place of the old one, without another load.
 */
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import type { Creative, Lead } from '#core/records/lead.ts';
import { listCreatives } from '#core/services/leadForms.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FoldedSection } from '../FoldedSection.tsx';
import { CreativeEntry } from './CreativeEntry.tsx';

interface CreativesSectionProps {
  /** None until they are there. New ones may have come from other ads. */
  readonly leads: readonly Lead[] | undefined;
}

/** The ads that leads came in with. Nothing while no lead names one. */
export function CreativesSection({ leads }: CreativesSectionProps) {
  // Leads that name no ad add nothing, and sorting makes the key independent of their order: B,
  // none and A give "A", "B". Repeated names stay in, so one more lead of a known ad changes the
  // key as well.
  const named = leads?.flatMap(({ ad_creative }) => ad_creative || []).toSorted();
  const { data, previous, failure, reload, change } = useRequest(named?.join('\n'), listCreatives);
  useRefetchOnReturn(() => void reload());
  // The previous list bridges the load for a new key, so that the entries stay mounted.
  const creatives = (data ?? previous)?.creatives;
  const onSaved = (saved: Creative) =>
    change((now) => ({ ...now, creatives: now.creatives.map((one) => (one.name === saved.name ? saved : one)) }));

  if (!creatives && failure !== undefined) {
    return <ReportFailure what="the creatives" failure={failure} shown={undefined} onRetry={reload} />;
  }
  if (!creatives || creatives.length === 0) return null;
  return (
    <FoldedSection kind="creative" title="Creatives" note={`${creatives.length} that have produced leads`}>
      <ul className="max-w-245">
        {creatives.map((creative) => (
          <CreativeEntry key={creative.name} creative={creative} onSaved={onSaved} />
        ))}
      </ul>
    </FoldedSection>
  );
}
