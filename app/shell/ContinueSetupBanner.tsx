import { Settings, X } from 'lucide-react';
import { useEffect, useReducer } from 'react';
import { Link, useLocation } from 'react-router';
import { dismissSetupBanner, isSetupBannerDismissed } from '#components/setup/setupBanner.ts';
import { present } from '#core/lib/clock.ts';
import { whenIdle } from '#core/lib/whenIdle.ts';
import { markOnboardingSeen } from '#core/services/onboarding.ts';
import { loadSetupStatus } from '#core/session/loadSetupStatus.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';

/** The checklist itself stands there. */
const UNDISTURBED = ['/setup', '/settings'];

/** Leads to the set-up until that is complete. It is there with the first paint: later, it would push the page down. */
export function ContinueSetupBanner() {
  const { setItemFn } = useAppContext();
  const { pathname } = useLocation();
  const completedAt = useSelect('userData', (session) => session?.setup_completed_at);
  const isGreeted = useSelect('userData', (session) => Boolean(session?.onboarded_at));
  const [, redraw] = useReducer((times: number) => times + 1, 0);

  // Who has just come into a company may not know yet how far they are there.
  const isUnknown = completedAt === undefined;
  useEffect(() => {
    if (isUnknown) void whenIdle().then(() => loadSetupStatus({ setItemFn }));
  }, [isUnknown, setItemFn]);

  // Read anew on each page: who restarts the set-up gets the banner back.
  if (completedAt !== null || UNDISTURBED.includes(pathname) || isSetupBannerDismissed()) return null;

  function welcome() {
    if (isGreeted) return;
    setItemFn('userData', (session) => session && { ...session, onboarded_at: new Date(present()).toISOString() });
    void markOnboardingSeen(); // the session has it already
  }

  function dismiss() {
    dismissSetupBanner();
    redraw();
  }

  return (
    <section
      id="setup-banner"
      aria-label="Setup"
      className="no-print flex min-h-11 items-center gap-2.5 border-b border-line bg-primary-tint pt-1.5 pr-4 pb-1.25 pl-6 max-md:gap-1 max-md:py-2 max-md:pr-1 max-md:pl-3"
    >
      <Settings className="tlm-i text-primary-ink max-md:hidden" />
      <p className="min-w-0 flex-1 max-md:text-12 max-md:leading-[18px]">
        <b className="font-semibold">Continue setting up Tallowmere.</b> A few quick decisions about how the app should
        behave for you.
      </p>
      <Link to="/settings?tab=setup" className="tlm-btn btn-secondary" onClick={welcome}>
        Open setup
      </Link>
      <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Dismiss" onClick={dismiss}>
        <X className="tlm-i" />
      </button>
    </section>
  );
}
