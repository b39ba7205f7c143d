/*
 * Draws the settings page from the query of the address, which alone holds the choice of section.
 * `sectionIn` turns the query into a tab, and the page hands that one value to the notifications
 * provider, the way back, the list and the section itself. A press in the list goes through
 * `leavePage`, which may ask first, then rewrites the query, and the new query draws the page
 * again. Who owns the company is checked twice, once for what the list offers and once for what is
 * drawn, since an address can be typed by hand.
 */
import { Lock, Settings } from 'lucide-react';
import { type ComponentProps, createElement, type ReactNode, Suspense } from 'react';
import { useSearchParams } from 'react-router';
import { SetupReturnBanner } from '#components/setup/SetupReturnBanner.tsx';
import { StepsLeft } from '#components/setup/StepsLeft.tsx';
import { leavePage } from '#core/navigation/leavePage.ts';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { isOwner } from '#core/session/role.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { OutlivesViews } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { lazyPage, NOT_OPENED } from '#ui/loading/onDemand.tsx';
import { usePreload } from '#ui/loading/usePreload.ts';
import { NotificationsProvider, useNotifications } from './notifications/NotificationsProvider.tsx';
import { sections, type SettingsSection } from './sections.ts';

/**
 * Stands for an address without `tab`, so it has to be the tab of an entry in `sections`.
 */
const FIRST = 'setup';

/** Former names of sections, which links may still hold. */
const ALIASES: Readonly<Record<string, string>> = { data: 'import-projects' };

/** What the way back to the set-up calls a section. */
const SETTINGS_SECTION_LABELS: Readonly<Record<string, string>> = {
  setup: 'setup',
  notifications: 'notifications',
  connections: 'mail & calendar',
  company: 'company',
  git: 'git integration',
  'import-projects': 'import projects',
  usage: 'usage',
};

/**
 * Gives `setup` for a missing or empty `tab`, and `import-projects` for `?tab=data`. A name that
 * no section has, such as `nothing`, comes back as it is; `ShownSection` then draws nothing and
 * the way back says "this section".
 */
const sectionIn = (query: URLSearchParams) => {
  const asked = query.get('tab') || FIRST;
  return ALIASES[asked] ?? asked;
};

/**
 * Defined outside the components so that it stays the same function. React then calls it when a
 * button becomes the current one, not on every drawing, which would pull the list back while
 * somebody scrolls it. React passes null when the button goes or loses the ref.
 */
const scrollTo = (element: Element | null) => element?.scrollIntoView({ block: 'nearest', inline: 'nearest' });

/** What the person may set: a list of sections, and the chosen one beside it. What stands around the list outlives each. */
export default function SettingsPage() {
  const [query] = useSearchParams();
  const shown = sectionIn(query);
  // The inner `OutlivesViews` sets the value back to false for the section alone. `Suspense`
  // stands just as close around it, so the heading and the list stay in view while the code of a
  // section loads.
  return (
    <OutlivesViews value={true}>
      <NotificationsProvider isShown={shown === 'notifications'}>
        {/* The list of sections gives way to the strip that stays in view above it. */}
        <main className="tlm-main @container *:max-w-[1330px] has-[>.sticky]:[--strip-height:52px]">
          <WayBack
            fromSetup={query.get('from') === 'setup'}
            sectionLabel={`refining ${SETTINGS_SECTION_LABELS[shown] ?? 'this section'}`}
          />
          <h1 className="mb-4 flex items-center gap-3 text-20 font-semibold">
            <Settings className="tlm-i tlm-i-20 text-ink-3" />
            Settings
          </h1>
          <div className="flex flex-col gap-x-6 gap-y-3 @xl:flex-row">
            <SectionList shown={shown} />
            <div className="@container flex max-w-[1096px] min-w-0 flex-1 flex-col gap-4 tlm-card-fields max-md:gap-3">
              <OutlivesViews value={false}>
                <Suspense>
                  <ShownSection shown={shown} />
                </Suspense>
              </OutlivesViews>
            </div>
          </div>
        </main>
      </NotificationsProvider>
    </OutlivesViews>
  );
}

/**
 * A component of its own because `SettingsPage` renders the provider and so stands above it, where
 * `useNotifications` could not reach it. `justSaved` comes after the spread props and wins over
 * one passed in.
 */
const WayBack = (props: ComponentProps<typeof SetupReturnBanner>) => (
  <SetupReturnBanner {...props} justSaved={useNotifications().justSaved} />
);

interface ShownProps {
  /** As the address names it, whether or not there is such a section. */
  readonly shown: string;
}

function SectionList({ shown }: ShownProps) {
  const { userData } = useAppContext().state;
  // Touches `tab` and leaves the rest of the query alone. From `?from=setup&tab=git`, opening
  // `company` gives `?from=setup&tab=company`, and opening `setup` gives `?from=setup`.
  const open = (tab: string) =>
    replaceQuery((next) => {
      if (tab === FIRST) next.delete('tab');
      else next.set('tab', tab);
    });
  return (
    <nav
      aria-label="Settings sections"
      className="flex shrink-0 scroll-px-3 gap-0.5 overflow-x-auto [scrollbar-width:none] max-md:-mx-3 max-md:px-3 @xl:sticky @xl:top-[calc(var(--app-top-offset)+24px+var(--strip-height,0px))] @xl:-ml-2.5 @xl:w-[220px] @xl:flex-col @xl:self-start"
    >
      {sections.map((section) => {
        // For somebody who is not an owner the expression below is false for owners' sections,
        // which React draws as nothing.
        const { tab, isForOwners } = section;
        return (
          (!isForOwners || isOwner(userData)) && (
            <SectionButton key={tab} section={section} isShown={tab === shown} onOpen={() => open(tab)} />
          )
        );
      })}
    </nav>
  );
}

interface SectionButtonProps {
  readonly section: SettingsSection;
  /**
   * Whether this section is the one drawn, which may lag behind the address; a press relies on
   * `isAsked` instead.
   */
  readonly isShown: boolean;
  readonly onOpen: () => void;
}

function SectionButton({ section: { tab, title, icon: Icon, load }, isShown, onOpen }: SectionButtonProps) {
  usePreload(load); // until its code is there, a press changes nothing on the page
  // Read from the address at the moment of the press. If Git is pressed and then Setup before Git
  // is drawn, `isShown` is still true for Setup, yet the address already says `git`, so the second
  // press counts.
  const isAsked = () => sectionIn(new URLSearchParams(location.search)) === tab; // another one may still be in view
  // `onOpen` is handed over rather than called, so the address changes only once leaving is agreed
  // to. With the arguments used here, questions that outlive the section are not put.
  return (
    <button
      ref={isShown ? scrollTo : undefined}
      type="button"
      className={`tlm-menu-item w-auto font-medium whitespace-nowrap focus-visible:-outline-offset-2 @xl:w-full ${isShown ? 'is-current' : 'text-ink-2'}`}
      aria-current={isShown ? 'page' : undefined}
      onClick={() => !isAsked() && leavePage(onOpen, false, true)}
    >
      <Icon className="tlm-i" />
      {title}
      {tab === FIRST && !isShown && <StepsLeft className="tlm-count ml-auto" hasTooltip />}
    </button>
  );
}

function ShownSection({ shown }: ShownProps): ReactNode {
  const { userData } = useAppContext().state;
  // Undefined for an unknown tab, which falls through to the last return and draws nothing.
  const section = sections.find(({ tab }) => tab === shown);
  // Stands before `lazyPage`, so the code of an owners' section is not asked for here on behalf of
  // others.
  if (section?.isForOwners && !isOwner(userData)) {
    // Just `company` explains itself; the other owners' sections stay blank.
    return (
      shown === 'company' && (
        <p className="tlm-notice is-warning">
          <Lock className="tlm-i" />
          Company settings are only available to the company owner.
        </p>
      )
    );
  }
  // The key gives each section a boundary of its own, so a failure in one does not remain when
  // another is opened. React keeps the state of a section only while its element type stays the
  // same, and `section.load` is one and the same function at each drawing because `sections` is
  // built once.
  return (
    section && (
      <ErrorBoundary
        key={shown}
        label={`settings:${shown}`}
        fallback={() => (
          // React remembers what could not be loaded, such as the files of an older build.
          <FailureNotice onRetry={() => location.reload()}>
            {NOT_OPENED.fallbackTitle}. {NOT_OPENED.fallbackMessage}
          </FailureNotice>
        )}
      >
        {createElement(lazyPage(section.load))}
      </ErrorBoundary>
    )
  );
}
