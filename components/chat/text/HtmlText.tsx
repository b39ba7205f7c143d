import { useLayoutEffect, useMemo, useRef, type KeyboardEvent, type MouseEvent } from 'react';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { prepareHtml } from './prepareHtml.ts';

interface HtmlTextProps {
  readonly html: string;
  readonly onOpenTask: (id: string) => void;
  readonly onOpenProject: (acronym: string) => void;
}

/** A message that was written in the formatted editor, shown whole. */
export function HtmlText({ html, onOpenTask, onOpenProject }: HtmlTextProps) {
  const text = useRef<HTMLDivElement>(null);
  const marked = useMemo(() => prepareHtml(html), [html]);
  useLayoutEffect(() => {
    for (const mark of text.current!.querySelectorAll<HTMLElement>('.ref-link')) {
      mark.tabIndex = 0;
      mark.setAttribute('role', 'link');
    }
  }, [marked]);

  const open = ({ target }: MouseEvent | KeyboardEvent) => {
    const { refId, refAcronym } = (target as Element).closest<HTMLElement>('.ref-link')?.dataset ?? {};
    if (refId) onOpenTask(refId);
    else if (refAcronym) onOpenProject(refAcronym);
  };
  // As in the editor, code keeps its shape. With line breaks, white space only makes the markup easier to read.
  const blanks = html.includes('\n') ? '' : '[&_p]:whitespace-pre-wrap';
  return (
    // oxlint-disable-next-line jsx-a11y/no-static-element-interactions -- the references in it are the links
    <div ref={text} onClick={open} onKeyDown={(event) => event.key === 'Enter' && open(event)}>
      <SafeHtml className={`tlm-rich-text ${blanks}`} html={marked} />
    </div>
  );
}
