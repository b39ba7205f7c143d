/*
 * Draws one login as a card: closed, with its label, masked user name and copy buttons; opened,
 * with a line for each field that has a value. The card keeps no state of its own. Whether it is
 * open comes from the list, and a click hands the item's id back through `onToggle`. Copying takes
 * the full values in both states, while a URL goes through `Address`, which decides between link
 * and text.
 */
import {
  ChevronDown,
  ChevronUp,
  Copy,
  ExternalLink,
  KeyRound,
  type LucideIcon,
  RectangleEllipsis,
  UserRound,
} from 'lucide-react';
import { memo } from 'react';
import { safeLink } from '#core/lib/links.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { CopyButton } from '#ui/forms/CopyButton.tsx';
import { ValueLine } from '#ui/forms/ValueLine.tsx';
import { maskUsername } from './maskUsername.ts';
import type { LegacyItem } from './openLegacyItems.ts';

interface LegacyVaultItemCardProps {
  readonly item: LegacyItem;
  readonly isOpen: boolean;
  /**
   * The last card closes the box of its group, so it is rounded below and clips what would stick
   * out of the corners.
   */
  readonly isLast: boolean;
  /**
   * Takes the id so that one function can serve all cards. A closure for each card would be new at
   * every drawing and defeat `memo`.
   */
  readonly onToggle: (id: LegacyItem['id']) => void;
}

/** A login in the list of its project. Closed, it can be copied from; opened, it can be read. */
export const LegacyVaultItemCard = memo(function LegacyVaultItemCard({
  item: { id, label, is_personal, username, password, url, resource_name },
  isOpen,
  isLast,
  onToggle,
}: LegacyVaultItemCardProps) {
  // Only shows the state. Clicks on it land on the layer that the label's button stretches over
  // the whole line.
  const Chevron = isOpen ? ChevronUp : ChevronDown;
  return (
    <div className={`border-x border-b border-line bg-surface ${isLast ? 'overflow-clip rounded-b-card' : ''}`}>
      <div className="relative flex min-h-13 items-center gap-1 py-1.5 pr-2 pl-4 hover:bg-canvas @[420px]:gap-3">
        <KeyRound className="tlm-i mr-2 text-ink-3 @[420px]:mr-0" />
        <div className="min-w-0 flex-1">
          {/* The whole line opens the card and shows the focus, but for the buttons after it. */}
          <button
            type="button"
            className="flex max-w-full items-center gap-2 text-left outline-none after:absolute after:inset-0 focus-visible:after:outline-2 focus-visible:after:-outline-offset-2 focus-visible:after:outline-primary-ink"
            aria-expanded={isOpen}
            onClick={() => onToggle(id)}
          >
            <span className={`font-medium ${isOpen ? 'wrap-anywhere' : 'truncate'}`}>{label}</span>
            {is_personal && <span className="tlm-badge badge-info">Personal</span>}
          </button>
          {username && <span className="block truncate text-12 text-ink-3">{maskUsername(username)}</span>}
        </div>
        {username && <QuickCopy label="Username" subject={label} value={username} icon={UserRound} />}
        {password && <QuickCopy label="Password" subject={label} value={password} icon={RectangleEllipsis} />}
        <Chevron className="tlm-i mr-1 text-ink-2 @max-[420px]:mx-3" />
      </div>
      {isOpen && (
        <dl className="pt-0.5 pr-2 pb-2.5 pl-4 @[420px]:pl-11">
          {username && <ValueLine label="Username" value={username} />}
          {password && <ValueLine label="Password" value={password} dots={12} />}
          {url && (
            <ValueLine label="URL" value={url}>
              <Address url={url} />
            </ValueLine>
          )}
          {resource_name && <ValueLine label="Resource" value={resource_name} canCopy={false} />}
        </dl>
      )}
    </div>
  );
});

interface QuickCopyProps {
  readonly label: string;
  /**
   * The label of the login, which tells the copy buttons of several cards apart.
   */
  readonly subject: string;
  /**
   * What is copied, in full, even where the card shows it masked.
   */
  readonly value: string;
  readonly icon: LucideIcon;
}

/** Says what it copies in a word, or by its icon where there is no room. */
function QuickCopy({ label, subject, value, icon: Icon }: QuickCopyProps) {
  // Both icons are in the page, and the width of the container picks one: from 420 pixels the copy
  // sign beside the word, below that the sign for the kind of value, alone.
  const icons = (
    <>
      <Copy className="tlm-i tlm-i-14 hidden @[420px]:block" />
      <Icon className="tlm-i @[420px]:hidden" />
    </>
  );
  // `relative` lifts the button above the stretched layer of the card's own button, which comes
  // earlier in the page. Without it a click here would open or close the card instead of copying.
  return (
    <span className="relative">
      <CopyButton
        label={label}
        subject={subject}
        value={value}
        icon={icons}
        className="btn-ghost font-normal text-ink-3 @max-[420px]:w-10 @max-[420px]:px-0"
      >
        <span className="hidden @[420px]:inline">{label}</span>
      </CopyButton>
    </span>
  );
}

/** A link for a web address; any other stays text. Written backwards in part, one would read as another. */
function Address({ url }: { readonly url: string }) {
  // The marks go before the address is either shown or linked, so the text that is read and the
  // target of the link come from the same string.
  const text = withoutDirectionMarks(url);
  const link = safeLink(text);
  if (!link || !/^https?:/i.test(link)) return text;
  return (
    <a href={link} target="_blank" rel="noopener noreferrer">
      {text} <ExternalLink className="tlm-i tlm-i-12 inline" />
    </a>
  );
}
