import type { Mail } from './call.ts';

const ESCAPED: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const escape = (text: string) => text.replace(/[&<>"]/g, (character) => ESCAPED[character]!);

const linkTo = (path = '') => path && `\n  <p><a href="${escape(path)}">${escape(path)}</a></p>`;

/** The outbox as a page: this server sends no mail, so its links are followed from here. */
export function mailPage(mails: readonly Mail[]): string {
  const rows = mails.toReversed().map(
    ({ from, to, subject, text, link, attachment, sent_at }) => `<article>
  <h2>${escape(subject)}</h2>
  <p class="meta">${from ? `From ${escape(from)} to` : 'To'} ${escape(to)}, ${escape(sent_at)} UTC</p>
  <p>${escape(text)}</p>${linkTo(link)}${linkTo(attachment && `/files/${attachment}`)}
</article>`,
  );
  return `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Mails · Tallowmere</title>
<style>
  :root { color-scheme: light dark; font: 14px/20px system-ui, sans-serif; }
  body { max-width: 640px; margin: 48px auto; padding: 0 24px; }
  h1 { font-size: 20px; } h2 { margin: 0; font-size: 14px; }
  article { padding: 16px 0; border-top: 1px solid #8884; } article p { margin: 4px 0; overflow-wrap: anywhere; }
  .meta { opacity: .7; }
</style>
<h1>Mails</h1>
<p>This server sends no mail. What it would have sent stands here, newest first.</p>
${rows.join('\n') || '<p>None yet.</p>'}
</html>`;
}
