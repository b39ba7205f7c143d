import { useDeferredValue } from 'react';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { MarkdownText } from './MarkdownText.tsx';

interface MarkdownEditorProps {
  readonly value: string;
  readonly onChange: (text: string) => void;
  readonly isReadOnly: boolean;
  readonly toHtml: (markdown: string) => string;
}

/** Markdown being written, and how it will look: beside it, or below it in narrow windows. */
export function MarkdownEditor({ value, onChange, isReadOnly, toHtml }: MarkdownEditorProps) {
  const shown = useDeferredValue(value); // a long text must not hold up the typing
  return (
    <div className="grid h-[480px] min-h-0 gap-3 max-md:grid-rows-2 md:grid-cols-2">
      <TextArea
        isFocused
        className="tlm-scrollbar h-full font-mono"
        aria-label="Markdown"
        value={value}
        readOnly={isReadOnly}
        onChange={(event) => onChange(event.target.value)}
      />
      <section
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it scrolls, by the keyboard too
        tabIndex={0}
        aria-label="Preview"
        className="tlm-scrollbar overflow-y-auto rounded-control bg-canvas px-5 py-3"
      >
        <MarkdownText text={shown} toHtml={toHtml} />
      </section>
    </div>
  );
}
