import { useMemo, type HTMLAttributes } from 'react';
import { cleanHtml, type HtmlKind } from './cleanHtml.ts';

interface SafeHtmlProps extends Omit<HTMLAttributes<HTMLDivElement>, 'children' | 'dangerouslySetInnerHTML'> {
  readonly html: string | null | undefined;
  readonly kind?: HtmlKind;
}

/** Shows formatted text that came from people or servers: the only place that draws markup. */
export function SafeHtml({ html, kind, ...others }: SafeHtmlProps) {
  const __html = useMemo(() => cleanHtml(html, kind), [html, kind]);
  // oxlint-disable-next-line react/no-danger -- cleaned in the line above
  return <div {...others} dangerouslySetInnerHTML={{ __html }} />;
}
