/*
 * Builds the HTML for the mails that were stored instead of sent, escaping their text, addresses
 * and links on the way.
 */
import { escapeHtml } from '#core/lib/html.ts';
import type { Mail } from './call.ts';
import { serverPage } from './serverPage.ts';

/**
 * Without a path this gives an empty string, so a mail that lacks a link or an attachment gets no
 * paragraph for it.
 */
const linkTo = (path = '') => path && `\n  <p><a href="${escapeHtml(path)}">${escapeHtml(path)}</a></p>`;

/** The outbox as a page: this server sends no mail, so its links are followed from here. */
export function mailPage(mails: readonly Mail[]): string {
  const rows = mails.toReversed().map(
    ({ from, to, subject, text, link, attachment, sent_at }) => `<article>
  <h2>${escapeHtml(subject)}</h2>
  <p class="meta">${from ? `From <bdi>${escapeHtml(from)}</bdi> to` : 'To'} <bdi>${escapeHtml(to)}</bdi>, ${escapeHtml(sent_at)} UTC</p>
  <p>${escapeHtml(text)}</p>${linkTo(link)}${linkTo(attachment && `/files/${attachment}`)}
</article>`,
  );
  return serverPage(
    'Mails',
    `<p>This server sends no mail. What it would have sent stands here, newest first.</p>
${rows.join('\n') || '<p>None yet.</p>'}`,
  );
}
