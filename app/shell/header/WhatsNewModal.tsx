import { Sparkles } from 'lucide-react';
import { Link, useLocation } from 'react-router';
import { descriptionHtml } from '#components/changelog/descriptionHtml.ts';
import type { ChangelogEntry } from '#core/records/changelog.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';

interface WhatsNewModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Newest first. */
  readonly entries?: readonly ChangelogEntry[];
  /** Called with the newest version each time the dialog is closed. With this and without entries, nothing is shown. */
  readonly onDismiss?: (version: string) => void;
}

const SHOWN = 5;
const HISTORY = '/whats-new';

/** The newest release notes, and the way to all of them. */
export default function WhatsNewModal({ isOpen, onClose, entries = [], onDismiss }: WhatsNewModalProps) {
  const { pathname } = useLocation();
  if (onDismiss && entries.length === 0) return null;
  const telling = entries.filter(({ features }) => features.length > 0);
  const hasMore = telling.length > SHOWN;

  const dismiss = () => {
    const version = entries[0]?.version;
    if (version) onDismiss?.(version);
    onClose();
  };

  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <Dialog name="What's New" onClose={dismiss} className="max-w-[min(500px,100vw-32px)] min-w-80">
        <DialogHead
          title={<span className="text-[18px]">What's New</span>}
          icon={<Sparkles className="tlm-i tlm-i-20 text-primary-ink" />}
          onClose={dismiss}
        />
        <div
          // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it scrolls, by the keyboard too
          tabIndex={0}
          className="tlm-scrollbar max-h-[400px] overflow-y-auto px-6 py-4 focus-visible:-outline-offset-2"
        >
          {telling.length === 0 && <p className="py-6 text-center text-ink-3">No updates yet. Check back soon!</p>}
          {telling.slice(0, SHOWN).map(({ id, date, features }) => (
            <section key={id} className="not-first:mt-4 not-first:border-t not-first:border-line not-first:pt-4">
              {date && <h3 className="tlm-badge">{date}</h3>}
              <ul className="mt-2 flex flex-col gap-3">
                {features.map(({ title, description }, at) => (
                  <li key={at} className="flex gap-3">
                    <i className="tlm-dot mt-1.5 text-primary-ink" />
                    <div className="min-w-0 wrap-anywhere">
                      <p className="font-medium">{title}</p>
                      <SafeHtml html={descriptionHtml(description)} className="tlm-rich-text text-12 text-ink-3" />
                    </div>
                  </li>
                ))}
              </ul>
            </section>
          ))}
        </div>
        <div className="tlm-dialog-foot items-center">
          <Link
            to={HISTORY}
            className="mr-auto"
            onClick={pathname === HISTORY ? dismiss : undefined} // the way to another page closes the dialog by itself
          >
            {hasMore ? 'View full history' : 'View all updates'}
          </Link>
          <button type="button" className="tlm-btn btn-primary" onClick={dismiss}>
            Got it
          </button>
        </div>
      </Dialog>
    </FadeOut>
  );
}
