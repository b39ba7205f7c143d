import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual';
import { type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { ProjectButton } from './ProjectButton.tsx';

interface ProjectButtonsProps {
  readonly projects: readonly Project[];
  readonly chosenId: Project['id'] | undefined;
  readonly onChoose: (id: Project['id']) => void;
}

/** Up to so many stand there at once. Of more, those in view and the one in use. */
const DRAWN_AT_ONCE = 50;
/** Pixels. */
const USUAL_WIDTH = 50;
const GAP = 6;

/** One line of projects, which scrolls so far that the chosen one is in view. One stop for Tab; arrow keys lead on. */
export function ProjectButtons({ projects, chosenId, onChoose }: ProjectButtonsProps) {
  const line = useRef<HTMLDivElement>(null);
  const count = projects.length;
  const chosen = projects.findIndex(({ id }) => sameId(id, chosenId));
  /** The index that arrow keys have chosen, drawn although it is out of view; -1 for none. */
  const [sought, setSought] = useState(-1);
  const isLong = count > DRAWN_AT_ONCE;
  const virtualizer = useVirtualizer({
    horizontal: true,
    enabled: isLong,
    count,
    gap: GAP,
    overscan: 5,
    initialRect: { width: window.innerWidth, height: 0 }, // so that some are there at once
    estimateSize: () => USUAL_WIDTH,
    getItemKey: (index) => projects[index]!.id,
    getScrollElement: () => line.current,
    rangeExtractor: (range) =>
      [...new Set([...defaultRangeExtractor(range), chosen, sought])]
        .filter((index) => index >= 0 && index < count)
        .toSorted((one, other) => one - other),
  });

  /** Somebody has looked further since the chosen one was shown. */
  const hasMovedOn = useRef(false);
  const length = isLong ? virtualizer.getTotalSize() : 0;
  useLayoutEffect(() => {
    // The buttons were estimated before, or the typefaces have come.
    if (!hasMovedOn.current) bringIntoView(line.current!, buttonAt(line.current!, chosen));
  }, [length, chosen]);

  useLayoutEffect(() => {
    const box = line.current!;
    hasMovedOn.current = false;
    const showChosen = () => bringIntoView(box, buttonAt(box, chosen));
    showChosen();
    const observer = new ResizeObserver(showChosen); // a drawer may take the place where it was
    observer.observe(box);
    return () => observer.disconnect();
  }, [chosen, count]);
  useLayoutEffect(() => buttonAt(line.current!, sought)?.focus(), [sought]);

  function step(event: KeyboardEvent<HTMLElement>) {
    const at = Number((event.target as Element).closest<HTMLElement>('[data-index]')?.dataset['index']);
    const next = { ArrowLeft: at - 1, ArrowRight: at + 1, Home: 0, End: -1 }[event.key];
    if (next === undefined || Number.isNaN(next)) return;
    event.preventDefault();
    hasMovedOn.current = true;
    const index = (next + count) % count;
    const button = buttonAt(line.current!, index);
    if (button) button.focus();
    else setSought(index);
  }

  const drawn = isLong ? virtualizer.getVirtualItems() : projects.map((_, index) => ({ index, start: 0, end: 0 }));
  let end = -GAP;
  return (
    <div
      ref={line}
      role="toolbar"
      tabIndex={-1}
      aria-label="Projects"
      className="isolate flex min-w-0 flex-1 overflow-x-auto overscroll-x-contain p-2 pr-3 [scrollbar-width:none]"
      onKeyDown={step}
      onWheel={() => (hasMovedOn.current = true)}
      onTouchMove={() => (hasMovedOn.current = true)}
    >
      {drawn.map(({ index, start, end: itsEnd }) => {
        const space = isLong ? start - end : index > 0 ? GAP : 0;
        end = itsEnd;
        const project = projects[index]!;
        return (
          <div
            key={project.id}
            ref={isLong ? virtualizer.measureElement : undefined}
            data-index={index}
            className="flex-none"
            style={{ marginLeft: space }}
          >
            <ProjectButton
              project={project}
              isChosen={index === chosen}
              isTabStop={index === Math.max(chosen, 0)}
              onChoose={onChoose}
            />
          </div>
        );
      })}
      {isLong && <span className="flex-none" style={{ width: virtualizer.getTotalSize() - end }} />}
    </div>
  );
}

function bringIntoView(line: Element, button: Element | null): void {
  if (!button) return;
  const [inView, place] = [line.getBoundingClientRect(), button.getBoundingClientRect()];
  const isInView = place.left >= inView.left && place.right <= inView.right;
  if (!isInView) line.scrollLeft += place.left + place.width / 2 - (inView.left + inView.width / 2);
}

const buttonAt = (line: Element, index: number) => line.querySelector<HTMLElement>(`[data-index="${index}"] button`);
