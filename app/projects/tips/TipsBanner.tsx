/*
 * Shows a single tip, picked by the day from those the person's role may see, or the first one
 * left if that is dismissed or of no use here. Dismissed ids are held in state for the open page
 * and in storage for later visits. Guests, and people with no tip left, get no banner.
 */
import { Lightbulb, X } from 'lucide-react';
import { useState } from 'react';
import { present } from '#core/lib/clock.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { roleOf } from '#core/session/role.ts';
import { START_STATE } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { PROJECT_TIPS, type ProjectTip } from './projectTips.ts';

const DAY = 86_400_000;
/**
 * Under another key the tips dismissed so far would all come back.
 */
const STORED_AS = 'dismissedTipIds';

/** What the system can do besides: one tip a day, until it is dismissed on this device. */
export function TipsBanner() {
  const role = useSelect('userData', roleOf);
  // Must hand on the stored array itself: isOfUse compares it by identity with the start state,
  // and as long as they are the same, no tip is ruled out for its feature.
  const features = useSelect('allowedFeatures', (routes) => routes);
  const [openedAt] = useState(present); // a page that stays open keeps its tip
  const [dismissed, setDismissed] = useState(readDismissed);
  // Measured when the mouse enters, so the tooltip repeats the text only where it doesn't fit.
  const [isCut, setIsCut] = useState(false);

  // Clients' guests have none of what the tips are about.
  const eligible = role === 'guest_user' ? [] : PROJECT_TIPS.filter((tip) => role === 'admin' || !tip.adminOnly);
  /** What leads to nothing here, or is done already, counts as dismissed. */
  const isOfUse = ({ feature, isForSwitchingOn = false }: ProjectTip) =>
    !feature || features === START_STATE.allowedFeatures || features.includes(feature) !== isForSwitchingOn;
  // With "vault" allowed, a plain tip about it stays, as true differs from false, while one for
  // switching it on drops out.
  const remaining = eligible.filter((tip) => !dismissed.includes(tip.id) && isOfUse(tip));
  // Counts through eligible and not remaining, so a dismissal doesn't shift the tip of the day.
  // With two tips, day 20,009 leaves a remainder of 1 and picks the second. With none, the
  // remainder is NaN and the result undefined.
  const ofToday = eligible[Math.floor(openedAt / DAY) % eligible.length];
  const tip = ofToday && remaining.includes(ofToday) ? ofToday : remaining[0];
  if (!tip) return null;

  // The ids in state are merged in as well, so they aren't lost if storage gives nothing back. The
  // Set keeps each id once.
  const dismiss = () => {
    const ids = [...new Set([...readDismissed(), ...dismissed, tip.id])]; // other windows dismiss tips too
    setDismissed(ids);
    writeStored(STORED_AS, JSON.stringify(ids));
  };
  return (
    <aside
      aria-label="Did you know"
      className="flex min-h-8 items-center gap-2 rounded-control border border-line bg-surface py-0.5 pr-1 pl-3 text-12 text-ink-2"
    >
      <Lightbulb className="tlm-i tlm-i-14 text-ink-3" />
      <b className="text-[10px] font-semibold tracking-[.06em] whitespace-nowrap text-ink-3 uppercase max-md:hidden">
        Did you know
      </b>
      <HoverTooltip text={isCut && tip.text} className="min-w-0 flex-1">
        <span
          className="block truncate max-md:whitespace-normal"
          onMouseEnter={({ currentTarget }) => setIsCut(currentTarget.scrollWidth > currentTarget.clientWidth)}
        >
          {tip.text}
        </span>
      </HoverTooltip>
      <IconButton Icon={X} label="Dismiss this tip" onClick={dismiss} />
    </aside>
  );
}

/**
 * Text that isn't JSON, and JSON that isn't an array, both give an empty list. The entries
 * themselves aren't checked, which does no harm as they are only compared with the ids of tips.
 */
function readDismissed(): readonly unknown[] {
  try {
    const ids: unknown = JSON.parse(readStored(STORED_AS) ?? '');
    return Array.isArray(ids) ? ids : [];
  } catch {
    return [];
  }
}
