import { addressOf, isFeatured, labelOf, type ResourceEntry } from '#core/projects/resources.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { identityOf } from '../viewedResource.ts';
import { FileThumbnail } from './FileThumbnail.tsx';

/** With a `token` until it is stored. */
type Listed = ResourceEntry & { readonly token?: string | undefined };

interface FeaturedResourcesProps<Entry> {
  readonly resources: readonly Entry[];
  readonly onOpen: (entry: Entry) => void;
}

const SHOWN = 3;

/** The first files, links and notes that a project puts forward, and how many more there are. */
export function FeaturedResources<Entry extends Listed>({ resources, onOpen }: FeaturedResourcesProps<Entry>) {
  const featured = resources.filter(isFeatured);
  const [shown, next] = [featured.slice(0, SHOWN), featured[SHOWN]];
  const more = featured.length - SHOWN;
  if (shown.length === 0) return null;
  return (
    <span className="flex flex-none gap-1">
      {shown.map((entry) => (
        <HoverTooltip key={entry.token ?? identityOf(entry)} text={describe(entry)} className="inline-flex">
          <FileThumbnail file={entry} size="sm" showDescriptionIcon={false} onClickItem={() => onOpen(entry)} />
        </HoverTooltip>
      ))}
      {next && (
        <button
          type="button"
          aria-label={`${more} more`}
          className="size-8.5 rounded-[7px] bg-fill text-11 font-semibold text-ink-2"
          onClick={() => onOpen(next)}
        >
          +{more}
        </button>
      )}
    </span>
  );
}

function describe(entry: ResourceEntry): string {
  const [label, address] = [labelOf(entry), addressOf(entry)];
  return address && address !== label ? `${label} — ${address}` : label;
}
