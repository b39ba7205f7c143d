/*
 * Serves both steps of a simulated QuickBooks sign-in, tied together by the token in the path. GET
 * looks the token up and shows a consent form, changing nothing, so it can be reloaded. POST uses
 * the token up, makes sure that the company has books, marks them as connected and tells the
 * window that opened this one.
 */
import { escapeHtml } from '#core/lib/html.ts';
import type { Call, Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { serverPage } from '../../serverPage.ts';
import { newBooks } from './newBooks.ts';

const TITLE = 'QuickBooks';
const page = (body: string, status = 200) =>
  new Response(serverPage(TITLE, body), { status, headers: { 'content-type': 'text/html; charset=utf-8' } });

const OVER = '<p>This sign-in is over. Close this window and connect QuickBooks again in Tallowmere.</p>';

/** Stands in for the page on which QuickBooks asks whether we may read and write a company's books. */
export const signInPage: Routes = {
  'GET /quickbooks/<token>': {
    for: 'everyone',
    answer(call) {
      const signIn = findSignIn(call);
      if (!signIn) return page(OVER, 404);
      // The form names no action, so the browser posts to this same address and the token reaches
      // the POST route.
      return page(`<p>This server plays QuickBooks: nothing leaves your machine.</p>
<p>Tallowmere wants to read and write the books of <strong>${companyName(signIn.company_id, call)}</strong>.</p>
<form method="post"><button>Connect</button></form>`);
    },
  },

  'POST /quickbooks/<token>': {
    for: 'everyone',
    answer(call) {
      const { records, clock, request } = call;
      const signIn = findSignIn(call);
      if (!signIn) return page(OVER, 404);
      const { company_id, asked_from } = signIn;
      // A token works once: after this, a second POST finds no sign-in and gets the 404 page.
      records.quickbooksSignIns = records.quickbooksSignIns.filter((row) => row !== signIn);
      // A company that connects again keeps its existing books, with their mappings and links;
      // only connected_at is renewed. This step also guarantees that the lookup below finds a row.
      if (!records.quickbooks.some((row) => row.company_id === company_id)) {
        records.quickbooks.push(newBooks(company_id));
      }
      const books = records.quickbooks.find((row) => row.company_id === company_id)!;
      change(records.quickbooks, books, { connected_at: serverTime(clock.now()) });
      // The second argument of postMessage is the origin that may receive the message: the one
      // stored with the sign-in, or this server's own if none was. Without an opener, nothing is
      // sent.
      return page(`<p><strong>${companyName(company_id, call)}</strong> is connected. You can close this window.</p>
<script>opener?.postMessage('quickbooks-connected', ${asScript(asked_from ?? new URL(request.url).origin)})</script>`);
    },
  },
};

const findSignIn = ({ records, path }: Call) => records.quickbooksSignIns.find(({ token }) => token === path.token);

/**
 * Escaped here because both pages put the name straight into their HTML.
 */
const companyName = (companyId: number, { records }: Call) =>
  escapeHtml(records.companies.find(({ id }) => id === companyId)?.name);

/** A value within a script: no text in it can end that. */
const asScript = (value: string) => JSON.stringify(value).replaceAll('<', String.raw`\u003c`);
