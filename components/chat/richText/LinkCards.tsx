/*
 * Draws a card for each link preview found in a message's metadata. `LinkCards` reads the previews
 * and spreads each into a `LinkCard`, which shows only the parts that are there. Both the icon and
 * the large image go through `Picture`, which draws nothing when there is no usable address or the
 * loading fails.
 */
import { useMemo, useState } from 'react';
import { safeLink } from '#core/lib/links.ts';
import { openImageNewTab } from '#core/lib/openImageNewTab.ts';
import { type LinkPreview, readPreviews } from './linkPreviews.ts';

/** What the links of a message lead to, in their order. */
export function LinkCards({ metadata }: { readonly metadata: string | null }) {
  const previews = useMemo(() => readPreviews(metadata), [metadata]);
  // Cards have no id of their own, and the same link may come twice, so the position is the key.
  return previews.map((preview, at) => <LinkCard key={at} {...preview} />);
}

function LinkCard({ icon, title, image, description }: LinkPreview['data']) {
  return (
    <div className="tlm-link-card">
      {(icon || title) && (
        <p className="flex items-center gap-1.5 font-medium">
          <Picture address={icon} className="size-3 flex-none" />
          <span className="truncate">{title}</span>
        </p>
      )}
      <Picture address={image} name={title || 'Image'} />
      {description && <p className="line-clamp-3 text-ink-2">{description}</p>}
    </div>
  );
}

interface PictureProps {
  readonly address: string | null | undefined;
  readonly className?: string;
  /** Makes it a button. */
  readonly name?: string;
}

/** A picture of another site, if there is one. */
function Picture({ address, className, name }: PictureProps) {
  const [hasFailed, setHasFailed] = useState(false);
  const source = safeLink(address);
  // A broken picture vanishes together with its button, so no empty frame stays in the card.
  if (!source || hasFailed) return null;
  const picture = (
    <img
      src={source}
      alt=""
      loading="lazy"
      referrerPolicy="no-referrer"
      className={className}
      onError={() => setHasFailed(true)}
    />
  );
  // The icon passes no name and stays a plain image; the large picture always has one, 'Image' at
  // the least.
  if (!name) return picture;
  return (
    <button type="button" aria-label={name} className="tlm-picture" onClick={() => openImageNewTab(source)}>
      {picture}
    </button>
  );
}
