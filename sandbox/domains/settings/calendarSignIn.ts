/*
 * Plays the steps in which somebody allows access to a calendar. A signed-in request stores a
 * token and gets the address of a page, the page shows a form, and posting the form connects the
 * calendar or not. The two page routes are open to everyone, so the token in their path is what
 * links them to a person. Posting uses the token up.
 */
import { escapeHtml } from '#core/lib/html.ts';
import { type Call, type Routes } from '../../call.ts';
import { newToken } from '../../passwords.ts';
import { nextId } from '../../rows.ts';
import { line } from '../../sentFields.ts';
import { serverPage } from '../../serverPage.ts';
import { isAddress } from '../accounts/accounts.ts';

const TITLE = 'Google Calendar';
const page = (body: string, status = 200) =>
  new Response(serverPage(TITLE, body), { status, headers: { 'content-type': 'text/html; charset=utf-8' } });

/** Milliseconds. */
const HALF_AN_HOUR = 1_800_000;

const OVER = '<p>This sign-in is over. Close this window and connect your calendar again in Tallowmere.</p>';

/** Stands in for the page on which Google asks whether we may read somebody's calendar. */
export const calendarSignIn: Routes = {
  'GET calendar/google/auth': {
    for: 'signed-in',
    answer({ records, me, request }) {
      const token = newToken();
      // Kept with the token because the form is posted from this server's own page, when the place
      // to return to could no longer be told from the request.
      const asked_from = request.header('origin') ?? new URL(request.url).origin;
      records.calendarSignIns.push({ token, user_id: me.user_id, asked_from });
      return { url: new URL(`/google-calendar/${token}`, request.url).href };
    },
  },

  'GET /google-calendar/<token>': {
    for: 'everyone',
    answer(call) {
      const signIn = findSignIn(call);
      if (!signIn) return page(OVER, 404);
      const { email } = call.records.users.find(({ id }) => id === signIn.user_id)!;
      // The form names no action, so it posts back to its own address with the token in it.
      // `formnovalidate` lets Cancel go through even when the account field is empty or malformed.
      return page(`<p>This server plays Google: nothing leaves your machine.</p>
<p>Tallowmere wants to read the events of this calendar.</p>
<form method="post">
<p><label>Account <input name="email" type="email" required value="${escapeHtml(email)}"></label></p>
<button name="answer" value="yes">Allow</button> <button name="answer" value="no" formnovalidate>Cancel</button>
</form>`);
    },
  },

  'POST /google-calendar/<token>': {
    for: 'everyone',
    answer(call) {
      const { records, clock, sent } = call;
      const signIn = findSignIn(call);
      if (!signIn) return page(OVER, 404);
      const { user_id, asked_from } = signIn;
      // Removed before the answer is looked at, so cancelling uses the sign-in up too, and posting
      // again gets the 404 page.
      records.calendarSignIns = records.calendarSignIns.filter((row) => row !== signIn);
      const email = line(sent.email) ?? '';
      const isAllowed = sent.answer !== 'no' && isAddress(email);
      // An account that this person has connected already isn't added twice, but the outcome still
      // says connected.
      const isKnown = records.calendarConnections.some((row) => row.user_id === user_id && row.email === email);
      if (isAllowed && !isKnown) {
        const id = nextId(records.calendarConnections);
        records.calendarConnections.push({ id, user_id, email, label: null });
        // Rounds down to the half hour: at 10:17 the event runs from 10:00 to 10:30, so it is
        // under way when the calendar is connected.
        const start = Math.floor(clock.now().getTime() / HALF_AN_HOUR) * HALF_AN_HOUR;
        records.calendarEvents.push({
          id: nextId(records.calendarEvents),
          connection_id: id,
          start: new Date(start).toISOString(),
          end: new Date(start + HALF_AN_HOUR).toISOString(),
          title: 'Coffee with Ada',
          color: null,
          location: null,
          description: null,
          hangoutLink: null,
          htmlLink: null,
        });
      }
      // The desktop program's page has no address that a browser could open.
      if (!asked_from.startsWith('http:')) return page('<p>You can close this window.</p>');
      const outcome = isAllowed ? 'calendar_connected=1' : 'calendar_error=access_denied';
      // Status 303 makes the browser fetch the settings page with GET after its POST.
      return new Response(null, {
        status: 303,
        headers: { location: `${asked_from}/settings?tab=connections&${outcome}` },
      });
    },
  },
};

const findSignIn = ({ records, path }: Call) => records.calendarSignIns.find(({ token }) => token === path.token);
