import { ChevronLeft, ChevronRight } from 'lucide-react';
import { memo, useCallback, useContext, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { FrameQuestions, useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { isStoredFile } from '../isStoredFile.ts';
import { identityOf, type ViewedResource } from '../viewedResource.ts';
import { DescriptionBox } from './DescriptionBox.tsx';
import { ResourceView } from './ResourceView.tsx';
import { ViewerDock } from './viewerDock.ts';

export interface ResourceCarouselProps<Resource extends ViewedResource> {
  readonly files: readonly Resource[];
  /** Position of the entry on show; -1 while the viewer is closed. */
  readonly openIndex: number;
  readonly onClose: () => void;
  readonly handlePrev: () => void;
  readonly handleNext: () => void;
  /** Receives the whole list after something of an entry was saved. */
  readonly onResourceUpdate?: (files: Resource[]) => void;
  /** A fixed level, in place of the next one of the overlay stack. */
  readonly overlayZ?: number;
  /** The view that opens it; changes nothing. */
  readonly source?: string;
}

/** Shows one entry of a list at a time over the page, and lets people step through the list. */
export function ResourceCarousel<Resource extends ViewedResource>({
  files,
  openIndex,
  onResourceUpdate,
  ...others
}: ResourceCarouselProps<Resource>) {
  // The viewer isn't drawn again for every change of the list, yet what is saved goes into the newest one.
  const newest = useRef({ files, onResourceUpdate });
  useLayoutEffect(() => void (newest.current = { files, onResourceUpdate }));
  const onSaved = useCallback((saved: ViewedResource, fields: ViewedResource) => {
    const { files: list, onResourceUpdate: onUpdate } = newest.current;
    onUpdate?.(list.map((file) => (identityOf(file) === identityOf(saved) ? { ...file, ...fields } : file)));
  }, []);
  const file = files[openIndex];
  return file && <Viewer {...others} file={file} openIndex={openIndex} onSaved={onSaved} />;
}

interface ViewerProps extends Omit<ResourceCarouselProps<ViewedResource>, 'files' | 'onResourceUpdate'> {
  readonly file: ViewedResource;
  readonly onSaved: (file: ViewedResource, fields: ViewedResource) => void;
}

const Viewer = memo(function Viewer({
  file: given,
  openIndex,
  onClose,
  handlePrev,
  handleNext,
  overlayZ,
  onSaved,
}: ViewerProps) {
  const frame = useRef<HTMLDivElement>(null);
  const { questions, guard } = useGuardedSteps();
  const close = () => guard(onClose);
  const toPrevious = () => guard(handlePrev);
  const toNext = () => guard(handleNext);
  /** By the entry that it belongs to; the caller may not take it over. */
  const [saved, setSaved] = useState<Readonly<Record<string, ViewedResource>>>({});
  const identity = identityOf(given);
  const file = saved[identity] ? { ...given, ...saved[identity] } : given;
  const content = `${openIndex} ${file.filename || file.file_path}`;

  const keep = (fields: ViewedResource) => {
    setSaved((all) => ({ ...all, [identity]: { ...all[identity], ...fields } }));
    onSaved(given, fields);
  };

  /** Text is under edit as long as there is a field for it. */
  const isEditing = () => frame.current?.querySelector('textarea:not([hidden] *)') !== null;

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const step = { ArrowLeft: toPrevious, ArrowRight: toNext }[event.key];
    const { altKey, ctrlKey, metaKey, shiftKey, target } = event;
    if (!step || altKey || ctrlKey || metaKey || shiftKey || isComposing(event)) return;
    if (isEditing() || isNeededBy(target, frame.current!)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    step();
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKeyDown(event);
    window.addEventListener('keydown', listener, true); // before the page's own keys
    return () => window.removeEventListener('keydown', listener, true);
  }, []);

  // The button that had the focus may have gone with the former entry.
  useLayoutEffect(() => {
    if (document.activeElement === document.body) frame.current!.focus();
  }, [content]);

  const title = withoutDirectionMarks(file.name || file.label || file.filename || 'File');
  return (
    <Dialog
      name={title}
      level={overlayZ}
      onClose={() => !isEditing() && close()}
      backdrop="top-[55px] bg-[#00000080] low:top-0"
      className="size-full max-h-none max-w-none overflow-visible rounded-none bg-transparent shadow-none"
    >
      <FrameQuestions value={questions}>
        <div ref={frame} tabIndex={-1} className="flex size-full flex-col outline-none low:h-auto">
          <div className="grid min-h-50 flex-1 low:min-h-100 grid-cols-[auto_minmax(0,1fr)_auto] grid-rows-[minmax(0,1fr)] items-center gap-4 p-4 max-md:grid-cols-2 max-md:grid-rows-[minmax(0,1fr)_auto] max-md:gap-2 max-md:p-2">
            <button
              type="button"
              className="tlm-btn btn-secondary btn-lg btn-icon rounded-full max-md:row-start-2"
              aria-label="Previous"
              onClick={toPrevious}
            >
              <ChevronLeft className="tlm-i tlm-i-20" />
            </button>
            <div className="flex h-full min-h-0 items-start justify-center max-md:col-span-2 max-md:row-start-1">
              <ResourceView key={content} file={file} onClose={close} onSaved={keep}>
                {isStoredFile(file) && (
                  <DescriptionBox
                    id={file.id}
                    draftKey={placeOf('fileDescription', identity)}
                    description={file.description || file.instructions || ''}
                    onSaved={(description) => keep({ description, instructions: description })}
                  />
                )}
              </ResourceView>
            </div>
            <button
              type="button"
              className="tlm-btn btn-secondary btn-lg btn-icon justify-self-end rounded-full max-md:row-start-2"
              aria-label="Next"
              onClick={toNext}
            >
              <ChevronRight className="tlm-i tlm-i-20" />
            </button>
            <span role="status" className="tlm-sr">
              {title}
            </span>
          </div>
          <Dock />
        </div>
      </FrameQuestions>
    </Dialog>
  );
}, isSameView);

function Dock() {
  return useContext(ViewerDock);
}

/** A long list's other changes are no reason to draw a page or a player again. */
function isSameView(before: ViewerProps, after: ViewerProps): boolean {
  return (
    identityOf(before.file) === identityOf(after.file) &&
    (['openIndex', 'onClose', 'handlePrev', 'handleNext'] as const).every((name) => before[name] === after[name])
  );
}

/** Fields move their cursor with the arrow keys, menus and dialogs above the viewer their choice. */
function isNeededBy(target: EventTarget | null, frame: Element): boolean {
  const holder =
    target instanceof Element &&
    target.closest('input, textarea, select, [contenteditable="true"], .tlm-dropdown, [aria-modal="true"]');
  return holder ? !holder.contains(frame) : false;
}
