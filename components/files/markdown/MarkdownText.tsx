import { memo } from 'react';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';

interface MarkdownTextProps {
  readonly text: string;
  readonly toHtml: (markdown: string) => string;
}

/** Memoised, so that a long text is turned into HTML only when it has changed. */
export const MarkdownText = memo(function MarkdownText({ text, toHtml }: MarkdownTextProps) {
  return <SafeHtml className="tlm-rich-text" html={toHtml(text)} />;
});
