/*
 * Draws the formatting buttons of an editor and carries out what they stand for. `readTools`
 * derives from the editor's state which tools are pressed or greyed, and a click on one that isn't
 * greyed goes to `run`. That asks for a link, opens the file chooser or runs a command on the
 * text. The mouse leaves the focus in the text, while for the keyboard one button at a time can be
 * reached by Tab.
 */
import type { Editor } from '@tiptap/core';
import { useEditorState } from '@tiptap/react';
import { Ellipsis, Paperclip, Smile, type LucideIcon } from 'lucide-react';
import { memo, useRef, useState, type ComponentProps } from 'react';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import { askForLink } from './askForLink.ts';
import { EmojiPalette } from './EmojiPalette.tsx';
import { TOOLS, type Tool } from './tools.ts';

interface RichTextToolbarProps {
  readonly editor: Editor;
  readonly onChooseImages: (files: readonly File[]) => void;
  readonly onClickAttachment?: () => void;
}

/** Who wants all the tools finds them in every editor from then on. */
const SHOWS_ALL = 'editorShowsAllTools';

/**
 * One line of buttons and one Tab stop; the last ones stay in view where the others don't all fit. It follows the cursor by
 * itself, and a letter typed in the text doesn't draw it again.
 */
export const RichTextToolbar = memo(function RichTextToolbar({
  editor,
  onChooseImages,
  onClickAttachment,
}: RichTextToolbarProps) {
  const chooser = useRef<HTMLInputElement>(null);
  const emojiButton = useRef<HTMLButtonElement>(null);
  // How the palette was opened decides whether it takes the focus. A click made by a key has a
  // `detail` of 0.
  const [emoji, setEmoji] = useState<'closed' | 'byPointer' | 'byKeyboard'>('closed');
  const [tabStop, setTabStop] = useState('Bold');
  const [showsAll, setShowsAll] = useState(() => readStored(SHOWS_ALL) === 'true');
  // `readTools` builds new lists each time, but `useEditorState` compares their content, so equal
  // names cause no new draw.
  const { pressed, greyed } = useEditorState({ editor, selector: () => readTools(editor) });

  // Links and images need an answer from the person first, so their command is just a word. The
  // others are functions that extend a chain, which starts by giving the focus back to the text.
  const run = ({ command }: Tool) => {
    if (command === 'link') void askForLink(editor);
    else if (command === 'image') chooser.current!.click();
    else command(editor.chain().focus()).run();
  };
  // Whichever button has the focus becomes the Tab stop, so Tab comes back to it later. Names must
  // differ, or two buttons would be stops.
  const stopAt = (name: string) => ({ tabIndex: name === tabStop ? 0 : -1, onFocus: () => setTabStop(name) });

  return (
    <div
      role="toolbar"
      aria-label="Formatting"
      tabIndex={-1}
      className="tlm-editor-tools"
      onKeyDown={moveFocus}
      onMouseDown={(event) => event.preventDefault()} // the text keeps the focus
    >
      <div ref={scrollByWheel} className="tlm-editor-formats">
        {TOOLS.filter(({ isCommon }) => isCommon || showsAll).map((tool) => (
          <ToolButton
            key={tool.name}
            name={tool.name}
            Icon={tool.Icon}
            {...stopAt(tool.name)}
            aria-pressed={tool.format && pressed.includes(tool.name)}
            aria-disabled={greyed.includes(tool.name)}
            onClick={() => !greyed.includes(tool.name) && run(tool)}
          />
        ))}
      </div>
      <ToolButton
        name="More formatting"
        Icon={Ellipsis}
        {...stopAt('More formatting')}
        aria-pressed={showsAll}
        onClick={() => {
          // `showsAll` keeps its old value throughout this handler, so the state and the storage
          // get the same new one.
          setShowsAll(!showsAll);
          setTabStop('More formatting'); // the last one may be gone
          writeStored(SHOWS_ALL, String(!showsAll));
        }}
      />
      <ToolButton
        ref={emojiButton}
        name="Add emoji"
        Icon={Smile}
        {...stopAt('Add emoji')}
        aria-expanded={emoji !== 'closed'}
        onClick={({ detail }) => setEmoji(emoji !== 'closed' ? 'closed' : detail === 0 ? 'byKeyboard' : 'byPointer')}
      />
      {onClickAttachment && (
        <ToolButton name="Attach files" Icon={Paperclip} {...stopAt('Attach files')} onClick={onClickAttachment} />
      )}
      <Dropdown
        isOpen={emoji !== 'closed'}
        trigger={emojiButton}
        placement="top"
        className="tlm-menu w-60"
        onClose={() => setEmoji('closed')}
      >
        <EmojiPalette
          takesFocus={emoji === 'byKeyboard'}
          onPick={(picked) => {
            setEmoji('closed');
            // Opened by keyboard, the palette has taken the focus; the text gets it back before
            // the emoji goes in at the cursor.
            editor.chain().focus().insertContent(picked).run();
          }}
        />
      </Dropdown>
      <FileChooser ref={chooser} label="Image" onChoose={onChooseImages} />
    </div>
  );
});

/** Most mouse wheels turn up and down only. */
function scrollByWheel(line: HTMLElement | null) {
  const scroll = (event: WheelEvent) => {
    const before = line!.scrollLeft;
    // A sideways movement goes first; with a `deltaX` of 0 and a `deltaY` of 100 the line moves by
    // 100.
    line!.scrollLeft += event.deltaX || event.deltaY;
    // At either end nothing moves, and the event is left to scroll the page.
    if (line!.scrollLeft !== before) event.preventDefault();
  };
  // React listens to the wheel passively, where `preventDefault` has no effect, so the listener is
  // added by hand.
  line?.addEventListener('wheel', scroll, { passive: false });
  return () => line?.removeEventListener('wheel', scroll);
}

/** The names of the tools that apply at the cursor, and of those that can't. */
function readTools(editor: Editor) {
  const can = editor.can();
  // Commands run on `can.chain()` are only tried out and change nothing. Links and images, whose
  // command is a word, are never greyed.
  const isGreyed = ({ command }: Tool) => typeof command === 'function' && !command(can.chain()).run();
  return {
    pressed: TOOLS.filter(({ format }) => format && editor.isActive(...format)).map(({ name }) => name),
    greyed: TOOLS.filter((tool) => tool.canBeGreyed && isGreyed(tool)).map(({ name }) => name),
  };
}

interface ToolButtonProps extends ComponentProps<'button'> {
  readonly name: string;
  readonly Icon: LucideIcon;
}

/**
 * `props` come last, so the Tab stop, the handlers and the ref reach the real button. While its
 * palette is open, the button shows no tooltip over it.
 */
function ToolButton({ name, Icon, ...props }: ToolButtonProps) {
  return (
    <HoverTooltip text={!props['aria-expanded'] && name} className="flex">
      <button type="button" aria-label={name} className="tlm-btn btn-ghost btn-icon btn-sm" {...props}>
        <Icon className="tlm-i" />
      </button>
    </HoverTooltip>
  );
}
