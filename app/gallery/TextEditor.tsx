/*
 * Shows the rich-text editor in four places: as a description with attachments, as a message box,
 * with an interrupted picture, and in a dialog. Description and Messages each copy the editor's
 * HTML into their own state whenever it reports a change. The description compares that copy with
 * its starting text, while the message box appends it to a list of sent messages. The other two
 * editors are not listened to, so what is typed there is not kept.
 */
import { useRef, useState } from 'react';
import { RichTextEditor, type RichTextEditorHandle } from '#components/editor/RichTextEditor.tsx';
import { openImageNewTab } from '#core/lib/openImageNewTab.ts';
import { people } from '#testing/samples/agency.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

const DESCRIPTION = `
  <p>A patient picks a dentist, reloads the page and the choice is gone. The form then books with whoever is free first.</p>
  <p><strong>To reproduce</strong></p>
  <ol><li>Open the booking page and choose Dr. Albescu.</li><li>Reload, then press <em>Continue</em>.</li></ol>
  <p>The choice should live in the address, so that a <a href="https://example.test">shared link</a> keeps it too.
    <span data-type="mention" data-id="1002" data-label="Theo Okafor">@Theo Okafor</span> knows the old code.</p>`;

const INTERRUPTED = `<p>The new logo: <img src="/apple-touch-icon.png" title="loading" alt="1f0c"></p>`;

/**
 * Built once for the module, so the editors share one array and its identity stays the same across
 * renders. The people split at id 1003: up to and including it they count as project users, above
 * it they do not.
 */
const candidates = people.map((person) => ({ ...person, isProjectUser: person.id <= 1003 }));

export default function TextEditor({ isDark }: SectionProps) {
  // The dialog is mounted only while this is true, so each opening starts with a new, empty
  // editor.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <SampleStore isDark={isDark}>
      <Specimen label="A description: @ mentions people, pictures can be pasted or dropped" className="">
        <Description />
      </Specimen>
      <div className="grid gap-5 md:grid-cols-2">
        <Specimen label="A message: Ctrl-Enter sends it" className="flex flex-col gap-3">
          <Messages />
        </Specimen>
        <Specimen label="A picture whose upload was cut off" className="">
          <RichTextEditor value={INTERRUPTED} />
        </Specimen>
      </div>
      <Specimen label="In a dialog">
        <button type="button" className="tlm-btn btn-secondary" onClick={() => setIsOpen(true)}>
          Write a note
        </button>
        {isOpen && (
          <Dialog name="New note" onClose={() => setIsOpen(false)} className="w-[560px] p-5">
            <RichTextEditor value="" mentionList={candidates} placeholder="Write your note…" />
          </Dialog>
        )}
      </Specimen>
    </SampleStore>
  );
}

/**
 * Two refs join the editor and the file chooser: the attachment button clicks the hidden way into
 * the chooser, and the chosen files go back through the editor's handle. Both refs are read inside
 * event handlers, when the elements are mounted, which is what the non-null assertions rely on.
 * The hint compares strings exactly, so any difference in how the editor writes the same content
 * counts as a change.
 */
function Description() {
  const [html, setHtml] = useState(DESCRIPTION);
  const editor = useRef<RichTextEditorHandle>(null);
  const chooser = useRef<HTMLInputElement>(null);
  return (
    <>
      <RichTextEditor
        ref={editor}
        value={html}
        placeholder="Write task description..."
        mentionList={candidates}
        onChange={(changed) => setHtml(changed.getHTML())}
        onClickAttachment={() => chooser.current!.click()}
        onImageClick={openImageNewTab}
      />
      <FileChooser
        ref={chooser}
        label="Attachments"
        accept="image/*"
        multiple
        onChoose={(files) => editor.current!.insertFiles(files)}
      />
      <p className="tlm-hint">{html === DESCRIPTION ? 'As it was' : 'Changed'}</p>
    </>
  );
}

/**
 * The value passed to the editor stays an empty string; what changes with each sent message is
 * chatStatus, which goes from 0 to 1 to 2 with the length of the list. The typed HTML arrives
 * through onChange alone, so Ctrl-Enter before any change does nothing. Sent messages are only
 * appended, which makes their index a stable key.
 */
function Messages() {
  const [sent, setSent] = useState<readonly string[]>([]);
  const [html, setHtml] = useState('');
  return (
    <>
      {sent.map((message, at) => (
        <SafeHtml key={at} className="tlm-rich-text" html={message} />
      ))}
      <RichTextEditor
        value=""
        chatStatus={sent.length}
        placeholder="Message Northlight..."
        mentionList={candidates}
        onChange={(changed) => setHtml(changed.getHTML())}
        onSubmitEnter={() => html && setSent([...sent, html])}
      />
    </>
  );
}
