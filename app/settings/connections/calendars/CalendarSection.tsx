/*
 * Lists the connected Google calendars and starts the sign-in that adds another. A single request
 * feeds the rows, the badge and useCalendarSignIn, which takes an unknown id among the connections
 * as the sign that a sign-in has worked. So any reload that brings one ends the waiting, be it
 * from polling, from the outcome of a sign-in or from the return to this page.
 */
import { Calendar, Plus } from 'lucide-react';
import { useRef } from 'react';
import type { CalendarConnection } from '#core/records/settings.ts';
import { getCalendarStatus } from '#core/services/calendar.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { CalendarRow } from './CalendarRow.tsx';
import { useCalendarSignIn } from './useCalendarSignIn.ts';
import { useSignInOutcome } from './useSignInOutcome.ts';

/**
 * One array for the whole module: a literal in the component would be a new value to the hooks at
 * each render.
 */
const NONE: readonly CalendarConnection[] = [];

/** The Google accounts whose events stand in the person's planner. */
export function CalendarSection() {
  const request = useRequest('calendars', getCalendarStatus);
  // The polling effect in useCalendarSignIn depends on reload, so it has to stay the same function
  // between renders; a new one would abort the polling and start its count afresh.
  const { data, failure, reload, change } = request;
  const connections = data?.connections ?? NONE;
  // If ids 4 and 7 were there at the press, a list of 4, 7 and 9 ends isWaiting.
  const { isWaiting, address, connect } = useCalendarSignIn(connections, reload);
  useSignInOutcome(() => void reload());
  // Google's page may hide this one for a moment only, so even the shortest absence counts.
  useRefetchOnReturn(() => void reload(), { minHiddenTime: 0 });
  const list = useRef<HTMLUListElement>(null);
  const focus = useFocusInPlace(list, connections);
  const count = connections.length;

  // onRemoved filters the data as it is at that time, not as it was rendered, so two removals in
  // quick succession both hold. The text for an empty list also asks that there is no failure, as
  // a list that didn't load says nothing about calendars. The status element stays in place while
  // empty, because screen readers announce a change inside a live region more reliably than a
  // region that arrives with its text.
  return (
    <SettingsCard
      title="Connected calendars"
      Icon={Calendar}
      badge={count > 0 && <span className="tlm-badge badge-success">{count} CONNECTED</span>}
      text="Connect one or more Google Calendar accounts so Tallowmere can show your events on the My Tasks day view. Events from every connected account are merged together. Your access tokens are stored encrypted and never shown."
    >
      <div tabIndex={-1} className="outline-none">
        <Loaded
          request={request}
          className="not-last:mb-3"
          failureText={`Failed to load your calendars. ${failure}`}
          skeleton={<SkeletonRows count={1} height={44} className="gap-2" />}
        >
          {() => (
            <>
              <ul ref={list} {...focus}>
                {connections.map((calendar) => (
                  <CalendarRow
                    key={calendar.id}
                    calendar={calendar}
                    reload={reload}
                    onRemoved={() =>
                      change((now) => ({
                        ...now,
                        connections: now.connections.filter(({ id }) => id !== calendar.id),
                      }))
                    }
                  />
                ))}
              </ul>
              {count === 0 && failure === undefined && <p className="text-ink-3 italic">No calendars connected yet.</p>}
              <p className="mt-2">
                <BusyButton Icon={Plus} className="btn-secondary" isBusy={isWaiting} onClick={() => void connect()}>
                  {isWaiting
                    ? 'Waiting for Google…'
                    : count === 0
                      ? 'Connect Google Calendar'
                      : 'Add another Google account'}
                </BusyButton>
              </p>
              <div role="status">
                {address && (
                  <p className="mt-2 text-12 text-ink-3">
                    Google asks you on a page of its own. If none has opened,{' '}
                    <a href={address} target="_blank" rel="noopener noreferrer">
                      open it here
                    </a>
                    .
                  </p>
                )}
              </div>
            </>
          )}
        </Loaded>
      </div>
    </SettingsCard>
  );
}
