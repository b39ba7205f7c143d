/*
 * Draws the row of tools above the message field. It never touches the text: chosen files and
 * names go up through callbacks, and for an edit it hands over a function that Composer runs on
 * the field's current text and selection. The only state says which picker is open. Its memo helps
 * only while the props keep their identity, which is why Composer wraps the callbacks in
 * useCallback and the list of people in useMemo.
 */
import { AtSign, FolderOpenDot, List, ListChecks, ListOrdered, type LucideIcon, Paperclip, Smile } from 'lucide-react';
import { memo, useRef, useState } from 'react';
import { MemberPicker } from '#components/people/MemberPicker.tsx';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { ChatPerson } from '../chatRoom.ts';
import { ReactionPicker } from '../message/reactions/ReactionPicker.tsx';
import { beginList } from './listKeys.ts';
import { insert, type Selection, type TextEdit } from './textEdit.ts';
import { ToolButton } from './ToolButton.tsx';

interface ComposerToolbarProps {
  readonly isUploading: boolean;
  readonly people: readonly ChatPerson[];
  readonly onFiles: (files: Iterable<File>) => void;
  readonly onMention: (name: string) => void;
  /**
   * Takes a function and not a finished edit, since the text and the selection are known only to
   * the field and are read when the button is pressed.
   */
  readonly onEdit: (make: (text: string, selection: Selection) => TextEdit) => void;
}

/** A reference begins a word. */
const beginReference = (text: string, selection: Selection) =>
  insert(selection, /(^|[\n ])$/.test(text.slice(0, selection.start)) ? ':' : ' :');

/**
 * The label is also the React key, so no two may be equal. For the first entry, a caret right
 * after "see" gets " :", but after "see " or at the start of a line just ":".
 */
const MARKS: readonly (readonly [label: string, Icon: LucideIcon, make: (text: string, at: Selection) => TextEdit])[] =
  [
    ['Project/Task reference', FolderOpenDot, beginReference],
    ['Checklist', ListChecks, (text, selection) => beginList(text, selection, 'check boxes')],
    ['Bullet list', List, (text, selection) => beginList(text, selection, 'bullets')],
    ['Numbered list', ListOrdered, (text, selection) => beginList(text, selection, 'numbers')],
  ];

/** What helps to write a message. Drawn apart from its text, which changes at every key press. */
export const ComposerToolbar = memo(function ComposerToolbar({
  isUploading,
  people,
  onFiles,
  onMention,
  onEdit,
}: ComposerToolbarProps) {
  // The paperclip button passes its click on to this input.
  const chooser = useRef<HTMLInputElement>(null);
  const smile = useRef<HTMLButtonElement>(null);
  // One value for both pickers, so that opening one closes the other; undefined while neither is
  // open.
  const [open, setOpen] = useState<'emojis' | 'people'>();

  return (
    <div role="group" aria-label="Message tools" className="flex items-center gap-0.5">
      <ToolButton
        Icon={Paperclip}
        label="Attach file"
        disabled={isUploading}
        onClick={() => chooser.current!.click()}
      />
      <FileChooser ref={chooser} label="Attachments" multiple onChoose={onFiles} />
      <ToolButton
        ref={smile}
        Icon={Smile}
        label="Add emoji"
        disabled={isUploading}
        aria-expanded={open === 'emojis'}
        onClick={() => setOpen(open === 'emojis' ? undefined : 'emojis')}
      />
      {open === 'emojis' && (
        <ReactionPicker
          button={smile}
          label="Emojis"
          placement="top-start"
          onPick={(emoji) => {
            // Goes in as it is, with no space added, unlike a mention.
            onEdit((_, selection) => insert(selection, emoji));
            setOpen(undefined);
          }}
          onClose={() => setOpen(undefined)}
        />
      )}
      <HoverTooltip text="Mention someone" className="inline-flex">
        <MemberPicker
          users={people}
          isGroup={false}
          multiSelect={false}
          disabled={isUploading}
          visible={open === 'people'}
          setVisible={(isVisible) => setOpen(isVisible ? 'people' : undefined)}
          onSelectItem={({ name }) => {
            onMention(name);
            setOpen(undefined);
          }}
          renderTrigger={() => (
            <span className="tlm-btn btn-ghost btn-icon btn-sm">
              <AtSign className="tlm-i" />
              <span className="tlm-sr">Mention someone</span>
            </span>
          )}
        />
      </HoverTooltip>
      <hr className="mx-1 h-4 w-px border-0 bg-line" />
      {MARKS.map(([label, Icon, make]) => (
        <ToolButton key={label} Icon={Icon} label={label} disabled={isUploading} onClick={() => onEdit(make)} />
      ))}
    </div>
  );
});
