/*
 * Edits a timer's note and turns what is typed in it into searches and moves. The shown text is no
 * state of this component: it is merged from the unsent text, kept outside under the timer's
 * place, and the stored note. Typing either completes a project's code, which links the timer at
 * once, or leaves a token at the caret that feeds the suggestions; picking one cuts the token out.
 * Blur, leaving and the retry button all save through useTimerNote.
 */
import { useEffect, useEffectEvent, useId, useRef, useState, useSyncExternalStore, type KeyboardEvent } from 'react';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { afterPress } from '#ui/forms/afterPress.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { optionId } from '#ui/lists/OptionList.tsx';
import { useHighlight } from '#ui/lists/useHighlight.ts';
import { isStored, mergeNote } from '../notes/mergeNote.ts';
import { notePlace } from '../notes/notePlace.ts';
import { noteSaves } from '../notes/noteSaves.ts';
import { noteText } from '../notes/noteText.ts';
import { findProjectCodes, isProjectCode } from '../notes/projectCodes.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { projectChanges } from '../projectChanges.ts';
import { cutNoteToken, findNoteToken, type NoteToken } from './findNoteToken.ts';
import { NoteSuggestions } from './NoteSuggestions.tsx';
import { useCaret } from './useCaret.ts';
import { useComposedText } from './useComposedText.ts';
import { useFocusOnStart } from './useFocusOnStart.ts';
import { type NoteSuggestion, useNoteSuggestions } from './useNoteSuggestions.ts';

interface TimerNoteProps {
  readonly timer: Timer;
  /** Who starts a timer writes next what it is for. */
  readonly takesFocus: boolean;
}

const PICKING_KEYS = new Set(['Enter', 'Tab']);
/**
 * The keys that an open list takes from the field; all others go on to the text.
 */
const LIST_KEYS = new Set(['ArrowDown', 'ArrowUp', 'Escape', ...PICKING_KEYS]);

/** What was done in a timer's time. A project's code in it moves the timer there. */
export function TimerNote({ timer, takesFocus }: TimerNoteProps) {
  const { getItem } = useAppContext();
  const note = useTimerNote();
  const place = notePlace(timer.id);
  const typed = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place));
  const last = useSyncExternalStore(noteSaves.subscribe, () => noteSaves.now().get(place));
  const stored = noteText(timer.notes);
  // With nothing unsent, a change from elsewhere shows as it is. Unsent text is merged with it at
  // each draw, so neither is lost.
  const text = typed ? mergeNote(typed, stored) : stored;
  // Holds once the last save has ended, was for the very text that is typed now and did not reach
  // the stored note. Typing on makes the two texts differ, which takes the message away.
  const isRefused = typed && last && !last.saving && last.text === typed.text && !isStored(typed, stored);

  const field = useRef<HTMLTextAreaElement>(null);
  const composed = useComposedText(text);
  const caret = useCaret(field, composed.shown);
  useFocusOnStart(field, takesFocus);
  // The cleanup below is set up once. As an effect event this still saves the newest timer, not
  // the one of the first draw.
  const leave = useEffectEvent(() => void note.save(timer));
  // Not as the page closes, which can't wait for the newest record: the next one saves the note.
  useEffect(() => () => leave(), []);

  const listId = useId();
  const [token, setToken] = useState<NoteToken<Project>>();
  const { suggestions, isLoading, hasFailed } = useNoteSuggestions(token);
  const isOpen = token !== undefined && suggestions.length > 0;

  const isSearching = token !== undefined && isSearch(token, suggestions, getItem('projects'));
  // In a sure search the first suggestion is highlighted and Enter picks it. With -1 none is, and
  // Enter makes a new line.
  const list = useHighlight(suggestions.length, (at) => pick(suggestions[at]!), isSearching ? 0 : -1);
  const type = (next: string, at: number) => {
    // The shown text is merged and can differ from what was typed, so the caret's place is given
    // along with the text it belongs to.
    caret.expect(next, at);
    note.type(timer, next);
    const projects = getItem('projects');
    // Counts only a code that ends where the text ends: "Call :fen " moves the timer with its last
    // blank, and a code further up does not move it again at each letter.
    const code = findProjectCodes(next, projects).find(({ end }) => end === next.length);
    setToken(code ? undefined : findNoteToken(next.slice(0, at), projects));
    list.setHighlighted(-1);
    if (!code) return;
    // "Call :fen " leaves "Call", to which one blank is added. If the code was all there was, the
    // rest stays empty and gets no blank in front.
    const before = next.slice(0, code.start).trimEnd();
    const rest = before && `${before} `; // the next word is on its way
    caret.expect(rest, rest.length);
    // The text with its code was recorded above, so it is still there if the move is refused. The
    // changes are worked out from the timer that link passes in, not from the one drawn here.
    void note.link(timer, rest, (now) => projectChanges({ id: code.project.id, client_id: null }, now));
  };

  // Needs a token, which an open list guarantees. A project only narrows the search and sends
  // nothing yet; any other suggestion ends the search and links the timer.
  function pick(suggestion: NoteSuggestion) {
    const rest = cutNoteToken(text, token!);
    caret.expect(rest.text, rest.caret);
    list.setHighlighted(-1);
    if (suggestion.kind === 'project') {
      note.type(timer, rest.text);
      // An empty token at the caret keeps the list open for this project. That start equals end is
      // also how isSearch knows that the project was picked.
      setToken({ start: rest.caret, end: rest.caret, query: '', project: suggestion.project });
      return;
    }
    const project = token!.project!;
    setToken(undefined);
    // The task comes after the project's changes, so that it wins over a task_id among them.
    void note.link(timer, rest.text, (now) => ({
      ...projectChanges(project, now),
      ...(suggestion.kind === 'task' && { task_id: suggestion.task.id }),
    }));
  }

  const onKeyDown = (event: KeyboardEvent) => {
    // Shift and Enter still make a new line, and while an input method composes, the keys belong
    // to it.
    if (!isOpen || event.shiftKey || isComposing(event.nativeEvent) || !LIST_KEYS.has(event.key)) return;
    if (list.highlighted < 0 && PICKING_KEYS.has(event.key)) return; // "Completed:" ends a line
    // Else Enter would also break the line, Tab leave the field and the arrows move the caret.
    event.preventDefault();
    event.stopPropagation(); // Escape closes the list alone
    if (event.key === 'Escape') setToken(undefined);
    else if (event.key === 'Tab') pick(suggestions[list.highlighted]!);
    else list.onKeyDown(event);
  };

  return (
    <>
      <textarea
        ref={field}
        rows={3}
        placeholder="Note"
        aria-label="Note"
        aria-autocomplete="list"
        aria-controls={isOpen ? listId : undefined}
        aria-activedescendant={isOpen ? optionId(listId, list.highlighted) : undefined}
        className={`tlm-quiet-input -mx-2 field-sizing-content max-h-40 w-[calc(100%+16px)] ${leastHeight(timer)}`}
        value={composed.shown}
        onCompositionStart={composed.begin}
        onCompositionEnd={({ currentTarget }) => type(...composed.end(currentTarget))}
        onChange={({ target: { value, selectionStart } }) => {
          if (!composed.isComposing) return type(value, selectionStart);
          // Half-composed text is shown but neither recorded nor searched; type gets it when the
          // composition ends.
          caret.expect(value, selectionStart);
          composed.change(value);
        }}
        onSelect={({ currentTarget }) => {
          caret.follow(currentTarget.selectionStart);
          // A token ends at the caret. After typing the two agree; a click or an arrow key parts
          // them and closes the list.
          if (token && token.end !== currentTarget.selectionStart) setToken(undefined);
        }}
        onKeyDown={onKeyDown}
        onBlur={({ currentTarget: { style, offsetHeight } }) => {
          style.minHeight = `${offsetHeight}px`; // without its last empty lines it is shorter
          // Held until the press that took the focus is over, else what stands below could slide
          // from under the pointer and miss its click.
          afterPress(() => void (style.minHeight = ''));
          setToken(undefined);
          // No next word follows, unless only the window was left.
          const isLeft = document.activeElement !== field.current;
          // Asks for unsent text, so a stored note that ends in blanks is not changed by a mere
          // visit.
          if (isLeft && typed && text !== text.trimEnd()) note.type(timer, text.trimEnd());
          void note.save(timer);
        }}
      />
      {isRefused && (
        <p className="text-11 text-danger-ink">
          The note is not saved.{' '}
          <button type="button" className="tlm-target font-medium underline" onClick={() => void note.save(timer)}>
            Try again
          </button>
        </p>
      )}
      {isOpen && (
        <NoteSuggestions
          id={listId}
          field={field}
          token={token}
          suggestions={suggestions}
          isLoading={isLoading}
          hasFailed={hasFailed}
          highlighted={list.highlighted}
          onHighlight={list.highlighted < 0 ? undefined : list.setHighlighted}
          onPick={pick}
          onClose={() => setToken(undefined)}
        />
      )}
    </>
  );
}

/** Whether the person surely searches, so that Enter picks the first suggestion. Else it would delete a word of the note. */
function isSearch(
  { start, end, query, project }: NoteToken<Project>,
  suggestions: readonly NoteSuggestion[],
  projects: readonly Project[],
): boolean {
  if (start === end) return true; // the project was picked in the list
  // Before a project is known, only a query that is a project's code is a sure search; other words
  // after a colon leave Enter to the text.
  if (!project) return isProjectCode(query, projects);
  // Within a project it takes words and at least one task found for them.
  return query !== '' && suggestions.some(({ kind }) => kind === 'task');
}

/** Room to write where something is still to be written. */
function leastHeight({ status, reviewed_at }: Timer): string {
  // Comes first, as a reviewed timer gets the least height whatever its status.
  if (reviewed_at) return 'min-h-6';
  return status === 'running' ? 'min-h-14' : 'min-h-10';
}
