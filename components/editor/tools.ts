/*
 * Describes the tools of the editor as plain data, so that whatever shows them needs no knowledge
 * of single formats. A command adds its step to the chain it is handed and gives the chain back;
 * the caller starts the chain and runs it. Link and Image carry a word in place of a function, so
 * a caller has to tell the two kinds apart before it calls anything.
 */
import type { ChainedCommands } from '@tiptap/core';
import {
  Bold,
  Code,
  Heading1,
  Heading2,
  Heading3,
  Heading4,
  Heading5,
  Heading6,
  Highlighter,
  Image,
  Italic,
  Link,
  List,
  ListOrdered,
  type LucideIcon,
  Pilcrow,
  Quote,
  Redo2,
  RemoveFormatting,
  SquareCode,
  Strikethrough,
  Subscript,
  Superscript,
  Underline,
  Undo2,
} from 'lucide-react';

/**
 * Nothing happens to the document until run() is called on the chain that comes back, so a caller
 * can put other steps, such as focus(), before it.
 */
type Command = (chain: ChainedCommands) => ChainedCommands;

export interface Tool {
  readonly name: string;
  readonly Icon: LucideIcon;
  /** 'link' and 'image' ask for something first. */
  readonly command: Command | 'link' | 'image';
  /** Greyed while its command can't apply at the cursor. */
  readonly canBeGreyed?: boolean;
  /** Among those that show at first. */
  readonly isCommon?: boolean;
  /** Shown as pressed while this applies at the cursor. */
  readonly format?: readonly [name: string, attributes?: object];
}

/**
 * The order counts: the place of an icon here decides the level of its heading.
 */
const HEADINGS = [Heading1, Heading2, Heading3, Heading4, Heading5, Heading6];

/**
 * Commands come from the extensions an editor is given, so an entry works only where the one
 * behind it is loaded. The names in `format` have to match those of the marks and nodes in the
 * schema, which can differ from the label: Strike-through is 'strike', Numbered list is
 * 'orderedList'.
 */
export const TOOLS: readonly Tool[] = [
  {
    name: 'Bold',
    Icon: Bold,
    command: (chain) => chain.toggleBold(),
    canBeGreyed: true,
    isCommon: true,
    format: ['bold'],
  },
  {
    name: 'Italic',
    Icon: Italic,
    command: (chain) => chain.toggleItalic(),
    canBeGreyed: true,
    isCommon: true,
    format: ['italic'],
  },
  {
    name: 'Underline',
    Icon: Underline,
    command: (chain) => chain.toggleUnderline(),
    canBeGreyed: true,
    format: ['underline'],
  },
  {
    name: 'Strike-through',
    Icon: Strikethrough,
    command: (chain) => chain.toggleStrike(),
    canBeGreyed: true,
    isCommon: true,
    format: ['strike'],
  },
  {
    name: 'Inline code',
    Icon: Code,
    command: (chain) => chain.toggleCode(),
    canBeGreyed: true,
    isCommon: true,
    format: ['code'],
  },
  { name: 'Code block', Icon: SquareCode, command: (chain) => chain.toggleCodeBlock(), format: ['codeBlock'] },
  { name: 'Quote', Icon: Quote, command: (chain) => chain.toggleBlockquote(), isCommon: true, format: ['blockquote'] },
  { name: 'Link', Icon: Link, command: 'link', isCommon: true, format: ['link'] },
  { name: 'Image', Icon: Image, command: 'image', format: ['image'] },
  { name: 'Clear formatting', Icon: RemoveFormatting, command: (chain) => chain.unsetAllMarks() },
  {
    name: 'Subscript',
    Icon: Subscript,
    command: (chain) => chain.toggleSubscript(),
    canBeGreyed: true,
    format: ['subscript'],
  },
  {
    name: 'Superscript',
    Icon: Superscript,
    command: (chain) => chain.toggleSuperscript(),
    canBeGreyed: true,
    format: ['superscript'],
  },
  { name: 'Paragraph', Icon: Pilcrow, command: (chain) => chain.setParagraph(), format: ['paragraph'] },
  ...HEADINGS.map((Icon, at): Tool => {
    // Places count from 0 and levels from 1: Heading3, at place 2, gets level 3. The cast holds as
    // long as the list above has no more than six icons.
    const attributes = { level: (at + 1) as 1 | 2 | 3 | 4 | 5 | 6 };
    return {
      name: `Heading ${at + 1}`,
      Icon,
      // The same attributes go to the command and to `format`, so a button answers to its own
      // level and not to headings in general.
      command: (chain) => chain.toggleHeading(attributes),
      format: ['heading', attributes],
    };
  }),
  {
    name: 'Bullet list',
    Icon: List,
    command: (chain) => chain.toggleBulletList(),
    isCommon: true,
    format: ['bulletList'],
  },
  {
    name: 'Numbered list',
    Icon: ListOrdered,
    command: (chain) => chain.toggleOrderedList(),
    isCommon: true,
    format: ['orderedList'],
  },
  { name: 'Undo', Icon: Undo2, command: (chain) => chain.undo(), canBeGreyed: true },
  { name: 'Redo', Icon: Redo2, command: (chain) => chain.redo(), canBeGreyed: true },
  { name: 'Highlight', Icon: Highlighter, command: (chain) => chain.toggleHighlight(), format: ['highlight'] },
];
