import { ChevronDown, Mail } from 'lucide-react';
import { useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { MAIL_STYLES, type MailForm } from './mailForm.ts';

interface MailPreviewProps extends Pick<MailForm, 'subject' | 'senderName' | 'body'> {
  readonly senderEmail: string;
}

/** A mail as its receiver will see it. */
export function MailPreview({ subject, senderName, senderEmail, body }: MailPreviewProps) {
  return (
    <section
      aria-label="Preview"
      className="tlm-light min-w-0 border-line bg-white px-6 py-5 max-md:border-t max-md:px-4 md:border-l"
    >
      <div className="flex gap-3 border-b border-line pb-4">
        <span className="grid size-10 flex-none place-items-center rounded-full bg-fill text-ink-3">
          <Mail className="tlm-i tlm-i-20" />
        </span>
        <div className="min-w-0 text-12 wrap-anywhere">
          <h3 className="text-16 font-semibold">{subject}</h3>
          <p>
            <b className="font-semibold">{senderName}</b>{' '}
            <small className="text-11 text-ink-3">&lt;{senderEmail}&gt;</small>
          </p>
          <p className="flex items-center gap-0.5 text-ink-3">
            To me <ChevronDown className="tlm-i tlm-i-12" />
          </p>
        </div>
      </div>
      <MailText body={body} />
      <span className="tlm-btn btn-primary">View Invoice</span>
    </section>
  );
}

/** In a tree of its own, since mails know none of our styles, and this page none of theirs. */
function MailText({ body }: Pick<MailForm, 'body'>) {
  const host = useRef<HTMLDivElement>(null);
  const [root, setRoot] = useState<ShadowRoot>();
  useLayoutEffect(() => {
    const tree = host.current!.shadowRoot ?? host.current!.attachShadow({ mode: 'open' });
    const styles = new CSSStyleSheet();
    styles.replaceSync(MAIL_STYLES);
    tree.adoptedStyleSheets = [styles];
    setRoot(tree);
  }, []);
  useLayoutEffect(() => {
    for (const link of root?.querySelectorAll('a') ?? []) link.title = link.href;
  }, [root, body]);
  return (
    <div ref={host} className="py-5 text-12 wrap-anywhere">
      {root && createPortal(<SafeHtml html={body.replaceAll('<p></p>', '<br />')} />, root)}
    </div>
  );
}
