import { useState } from 'react';
import { RichTextEditor } from '#components/editor/RichTextEditor.tsx';
import { keptInBoth, type Unanswered } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { UserData } from '#core/records/person.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useHeldWindow } from '#ui/hooks/useHeldWindow.ts';
import type { MoneyText } from '../../presentation/useMoneyText.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { invoiceTitle } from '../document/invoiceTitle.ts';
import { CopiedAddresses } from './CopiedAddresses.tsx';
import { firstBody, MAIL_PARTS, type MailForm } from './mailForm.ts';
import { mailInvoice, seenOf } from './mailInvoice.ts';
import { MailPreview } from './MailPreview.tsx';

interface SendInvoiceModalProps {
  /** As it stands by now: the dialog may be open for long. */
  readonly invoiceNow: () => OpenInvoice;
  readonly sender: Pick<UserData, 'name' | 'companyUser'>;
  /** The last try without an answer, should the draft be given up. */
  readonly unanswered: Unanswered<string>;
  readonly moneyText: MoneyText;
  readonly onClose: () => void;
}

/** Opens the dialog outside of the document, which may be closed while the mail is on its way. */
export function writeInvoiceMail(mail: Omit<SendInvoiceModalProps, 'onClose'>): void {
  void openDialog((close) => <SendInvoiceModal {...mail} onClose={close} />);
}

/** Writes the mail that brings an invoice to its client. It can be closed while the mail is on its way. */
function SendInvoiceModal({ invoiceNow, sender, unanswered, moneyText, onClose }: SendInvoiceModalProps) {
  const [first] = useState<MailForm>(() => {
    const { content } = invoiceNow();
    return {
      senderName: sender.name,
      subject: invoiceTitle(content),
      clientEmail: '',
      copies: [sender.companyUser.email],
      nextCopy: '',
      body: firstBody(content.client),
    };
  });
  const [form, change, draft] = useFormDraft('Send invoice', first, {
    of: invoiceNow().content.invoice.id,
    parts: MAIL_PARTS,
    isNew: true,
  });
  const [seen] = useState(() => ({ current: seenOf(invoiceNow()) }));
  const [progress, setProgress] = useState<string>();
  useHeldWindow(progress !== undefined);

  async function send() {
    if (!form.clientEmail.trim()) return { errors: { clientEmail: 'Please enter valid email.' } };
    setProgress('');
    const isSent = await mailInvoice(invoiceNow(), form, {
      unanswered: keptInBoth(draft.sent, unanswered),
      seen,
      moneyText,
      onProgress: setProgress,
    });
    setProgress(undefined);
    if (!isSent) return;
    draft.forget();
    onClose();
  }

  const isSending = progress !== undefined;
  return (
    <FormDialog
      title="Send Invoice"
      className={`w-[1040px] max-w-full ${FULL_ON_PHONES}`}
      bodyClassName="tlm-scrollbar grid min-h-0 flex-1 overflow-auto md:grid-cols-[minmax(0,500px)_minmax(200px,1fr)]"
      isChanged={!isSending && !isEqualObject(form, first)}
      // Closed while it sends, it keeps what was written until that has worked.
      draft={isSending ? { ...draft, forget: () => undefined } : draft}
      goesOn
      onClose={onClose}
      save={send}
      saveLabel="Send"
      busyLabel={progress}
      savesOnEnter={false}
    >
      <div className="grid min-w-0 content-start gap-3.5 px-6 py-5 max-md:p-4">
        <TextField
          name="senderName"
          label="Sender Name"
          placeholder="User Name"
          value={form.senderName}
          onChange={(senderName) => change({ senderName })}
        />
        <TextField
          name="subject"
          label="Subject"
          placeholder="Invoice subject"
          value={form.subject}
          onChange={(subject) => change({ subject })}
        />
        <TextField
          name="clientEmail"
          label="Client Email"
          type="email"
          required
          isFocused
          value={form.clientEmail}
          onChange={(clientEmail) => change({ clientEmail })}
        />
        <FormField name="ccedEmails" label="CC" value={[form.copies, form.nextCopy]}>
          {({ id }) => <CopiedAddresses id={id} copies={form.copies} nextCopy={form.nextCopy} onChange={change} />}
        </FormField>
        <RichTextEditor
          placeholder="Write body text..."
          value={form.body}
          chatStatus={draft.isBack}
          onChange={(editor) => change({ body: editor.getHTML() })}
        />
      </div>
      <MailPreview {...form} senderEmail={sender.companyUser.email} />
    </FormDialog>
  );
}
