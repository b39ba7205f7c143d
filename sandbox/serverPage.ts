/*
 * Builds a whole HTML page as one string from a title and ready markup, with its styles inline so
 * that it asks for no other file.
 */
import { escapeHtml } from '#core/lib/html.ts';

/** A small page of this server's own. `body` is markup. */
export function serverPage(title: string, body: string): string {
  // The title is escaped here; `body` goes in unchanged, so callers must escape its text
  // themselves.
  return `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="robots" content="noindex">
<title>${escapeHtml(title)} · Tallowmere</title>
<style>
  :root { color-scheme: light dark; font: 14px/20px system-ui, sans-serif; }
  body { max-width: 640px; margin: 48px auto; padding: 0 24px; }
  h1 { font-size: 20px; } h2 { margin: 0; font-size: 14px; }
  article { padding: 16px 0; border-top: 1px solid #8884; overflow: clip; overflow-wrap: anywhere; }
  article p { margin: 4px 0; }
  .meta { opacity: .7; }
  button { padding: 8px 16px; font: inherit; }
</style>
<h1>${escapeHtml(title)}</h1>
${body}
</html>`;
}
