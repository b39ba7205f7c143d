import DOMPurify, { type Config } from 'dompurify';

/** 'rich': what the editor writes and mails carry. 'plain': line breaks, emphasis and the like. */
export type HtmlKind = 'rich' | 'plain';

const CONFIG: Record<HtmlKind, Config> = {
  rich: { USE_PROFILES: { html: true }, FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select'] },
  plain: { ALLOWED_TAGS: ['b', 'br', 'em', 'i', 'p', 's', 'small', 'span', 'strong', 'u'], ALLOWED_ATTR: [] },
};

/** Markup that came from people or servers, without what could run or reach beyond its place. */
export function cleanHtml(html: string | null | undefined, kind: HtmlKind = 'rich'): string {
  return DOMPurify.sanitize(html ?? '', CONFIG[kind]);
}
