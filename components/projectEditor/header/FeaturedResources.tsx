import { addressOf, isFeatured, labelOf } from '#core/projects/resources.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { FileThumbnail } from '../../files/thumbnail/FileThumbnail.tsx';
import { identityOf } from '../../files/viewedResource.ts';
import { type EditedResource, useOpenProject } from '../openProject.ts';

const SHOWN = 3;

/** The first files, links and notes of the project, and how many more there are. */
export function FeaturedResources() {
  const { resources, openResource } = useOpenProject();
  const featured = resources.filter(isFeatured);
  const more = featured.length - SHOWN;
  if (featured.length === 0) return null;
  return (
    <span className="flex flex-none gap-1">
      {featured.slice(0, SHOWN).map((entry) => (
        <HoverTooltip key={entry.token ?? identityOf(entry)} text={hoverText(entry)} className="inline-flex">
          <FileThumbnail file={entry} size="sm" showDescriptionIcon={false} onClickItem={() => openResource(entry)} />
        </HoverTooltip>
      ))}
      {more > 0 && (
        <button
          type="button"
          aria-label={`${more} more`}
          className="size-8.5 rounded-[7px] bg-fill text-11 font-semibold text-ink-2"
          onClick={() => openResource(featured[SHOWN]!)}
        >
          +{more}
        </button>
      )}
    </span>
  );
}

function hoverText(entry: EditedResource): string {
  const [label, address] = [labelOf(entry), addressOf(entry)];
  return address && address !== label ? `${label} — ${address}` : label;
}
