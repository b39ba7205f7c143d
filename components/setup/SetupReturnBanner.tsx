import { Check } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Link } from 'react-router';
import { getSetupStatus } from '#core/services/setupCards.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { setupCard, type SetupCardEntry } from './setupCards.ts';
import { SETUP_COLOR } from './setupColors.ts';

interface SetupReturnBannerProps {
  /** The page was opened from the checklist. */
  readonly fromSetup: boolean;
  readonly sectionLabel?: string;
  /** True for a while after the page has saved something. */
  readonly justSaved?: boolean;
}

const SETUP = '/settings?tab=setup';
const STRIP = 'flex min-h-11 flex-wrap items-center gap-x-2 rounded-control py-1.5 pr-2 pl-4';

/** Leads back to the checklist from a page that one of its cards opened, or on to the next card after a save. */
export function SetupReturnBanner({
  fromSetup,
  sectionLabel = 'this section',
  justSaved = false,
}: SetupReturnBannerProps) {
  const isOpen = useSelect('userData', (session) => session?.setup_completed_at === null);
  /** Whoever has just finished the last step here still wants to go back. */
  const [wasOpen, setWasOpen] = useState(isOpen);
  if (isOpen && !wasOpen) setWasOpen(true);
  const next = useNextCard(fromSetup && justSaved);
  if (!fromSetup || !wasOpen) return null;

  if (!justSaved) {
    return (
      <div className={`${STRIP} mb-4 bg-primary-tint`}>
        <span className="min-w-0 flex-1">
          <span className="text-ink-2">Setup → </span>
          <b className="font-medium">{sectionLabel}</b>
        </span>
        <Link to={SETUP} className="tlm-btn btn-ghost">
          ← Back to setup
        </Link>
      </div>
    );
  }
  return (
    // Who has just saved at the end of a long page sees it, too.
    <div
      className={`${STRIP} sticky top-[calc(var(--app-top-offset)+8px)] z-2 mb-4 border bg-surface`}
      style={{ borderColor: SETUP_COLOR }}
    >
      <span role="status" className="min-w-0 flex-1 max-md:basis-full">
        <Check className="tlm-i mr-1.5 inline text-success-ink" />
        <span className="font-medium text-success-ink">Saved.</span>{' '}
        {next ? (
          <>
            <span className="text-ink-3">Next:</span> <b className="font-medium">{next.title}</b>{' '}
            <span className="text-ink-3">— {next.payoff}</span>
          </>
        ) : (
          'Done with this step?'
        )}
      </span>
      {next ? (
        <>
          <Link to={SETUP} className="tlm-btn btn-ghost">
            Maybe later
          </Link>
          <Link to={next.href} className="tlm-btn btn-secondary">
            Set up now →
          </Link>
        </>
      ) : (
        <Link to={SETUP} className="tlm-btn btn-secondary">
          Return to setup →
        </Link>
      )}
    </div>
  );
}

/** Asked for each time that something was saved; the former one stays until the answer is there. */
function useNextCard(isAsked: boolean): (SetupCardEntry & { readonly href: string }) | undefined {
  const [key, setKey] = useState<string | null>(null);
  useEffect(() => {
    if (!isAsked) return;
    const request = new AbortController();
    const { signal } = request;
    void getSetupStatus(signal).then((answer) => {
      if (!signal.aborted) setKey(answer.success ? answer.next_recommended : null);
    });
    return () => request.abort();
  }, [isAsked]);
  const entry = key ? setupCard(key) : undefined;
  if (!entry) return undefined;
  return { ...entry, href: entry.action.kind === 'navigate' ? entry.action.href : `${SETUP}&card=${key}` };
}
