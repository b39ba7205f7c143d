/*
 * Shows how overlays stack and close: a dialog opened from a drawer, a bare backdrop, tooltips in
 * a scrolling list and a popover, along with an area that fails. The parent holds the open flags
 * and mounts an overlay while its flag is set, handing it an onClose that clears the flag. Drawer
 * and popover take their z-index from the overlay stack and pass the same value to useEscape,
 * which ties the key to their layer.
 */
import { Timer, X } from 'lucide-react';
import { useRef, useState, type SyntheticEvent } from 'react';
import { confirmDelete } from '#ui/dialogs/confirmDelete.tsx';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { Backdrop } from '#ui/overlay/Backdrop.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useOverlayZ, useOverlayZWhen } from '#ui/overlay/overlayStack.ts';
import { PopoverAnchor } from '#ui/overlay/PopoverAnchor.tsx';
import { useClickOutside } from '#ui/overlay/useClickOutside.ts';
import { useEscape } from '#ui/overlay/useEscape.ts';
import { Specimen } from './Specimen.tsx';

export default function Overlays() {
  const [isDrawerOpen, setIsDrawerOpen] = useState(false);
  const [isLayerOpen, setIsLayerOpen] = useState(false);
  // Setting it mounts the failing area inside its boundary. The boundary's reset clears it, which
  // unmounts both, so the next press starts with a fresh boundary.
  const [isBroken, setIsBroken] = useState(false);
  return (
    <>
      <Specimen label="A dialog over a drawer over a page">
        <button type="button" className="tlm-btn btn-secondary" onClick={() => setIsDrawerOpen(true)}>
          Open the drawer
        </button>
        <button type="button" className="tlm-btn btn-secondary" onClick={() => setIsLayerOpen(true)}>
          Backdrop alone
        </button>
        <button type="button" className="tlm-btn btn-secondary" onClick={() => setIsBroken(true)}>
          Break an area
        </button>
        {isDrawerOpen && <TimersDrawer onClose={() => setIsDrawerOpen(false)} />}
        {isLayerOpen && <Backdrop onClose={() => setIsLayerOpen(false)} />}
        {isBroken && (
          <ErrorBoundary label="gallery" onReset={() => setIsBroken(false)}>
            <BrokenArea />
          </ErrorBoundary>
        )}
      </Specimen>
      <div className="grid gap-5 sm:grid-cols-2">
        <Specimen label="Tooltips in a scrolling list" className="tlm-card tlm-scrollbar h-36 overflow-y-auto p-2">
          {Array.from({ length: 12 }, (_, at) => (
            <HoverTooltip key={at} text={`Task ${at + 1}\nDue in ${at + 2} days`} className="block">
              <button type="button" className="tlm-menu-item">
                Row {at + 1}
              </button>
            </HoverTooltip>
          ))}
        </Specimen>
        <Specimen label="A popover">
          <StatusPopover />
        </Specimen>
      </div>
    </>
  );
}

/**
 * Throws while rendering because React error boundaries catch errors from rendering, not those
 * from event handlers. Throwing in the button's click would not reach the boundary.
 */
function BrokenArea(): never {
  throw new Error('Broken on purpose');
}

/**
 * Mounted just while open, so its place in the stack is taken on opening. The dialog is a child
 * and its flag lives here: closing the drawer takes an open dialog with it, and reopening starts
 * without one.
 */
function TimersDrawer({ onClose }: { readonly onClose: () => void }) {
  const zIndex = useOverlayZ();
  const [isEditing, setIsEditing] = useState(false);
  // Passing zIndex along lets the hook tell this layer from the ones above it, such as the dialog.
  useEscape(onClose, zIndex);
  return (
    <aside className="tlm-drawer fixed inset-y-0 right-0 w-[350px] max-w-full border-l border-line" style={{ zIndex }}>
      <header className="tlm-drawer-head">
        <Timer className="tlm-i" />
        <span className="flex-1">Timers</span>
        <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Close the drawer" onClick={onClose}>
          <X className="tlm-i" />
        </button>
      </header>
      <div className="p-4">
        <button type="button" className="tlm-btn btn-primary" onClick={() => setIsEditing(true)}>
          Edit timer
        </button>
      </div>
      {isEditing && <EditTimerDialog onClose={() => setIsEditing(false)} />}
    </aside>
  );
}

/**
 * Save sits in the footer, outside the form, and is tied to it by the id edit-timer; the two must
 * match or the button submits nothing. Delete asks for confirmation first, and confirming closes
 * this dialog while the drawer stays.
 */
function EditTimerDialog({ onClose }: { readonly onClose: () => void }) {
  const save = (event: SyntheticEvent) => {
    // Without this the browser would submit the form itself and load the page anew, losing the
    // open overlays. The notes are not stored; saving just closes the dialog.
    event.preventDefault();
    onClose();
  };
  return (
    <Dialog name="Edit Timer" onClose={onClose} className="w-[480px]">
      <header className="tlm-dialog-head">
        <h2 className="flex-1">Edit Timer</h2>
        <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Close" onClick={onClose}>
          <X className="tlm-i" />
        </button>
      </header>
      <form id="edit-timer" className="overflow-y-auto px-6 py-4" onSubmit={save}>
        <InputLabel htmlFor="timer-notes" value="Notes" />
        <TextArea id="timer-notes" isFocused rows={3} defaultValue="Reproduced with a second tab open" />
      </form>
      <footer className="tlm-dialog-foot">
        <button
          type="button"
          className="tlm-btn btn-ghost mr-auto text-danger-ink"
          onClick={() => confirmDelete({ message: 'The timer of 02:05:10 will be deleted.', onConfirm: onClose })}
        >
          Delete
        </button>
        <button type="button" className="tlm-btn btn-secondary" onClick={onClose}>
          Cancel
        </button>
        <button type="submit" form="edit-timer" className="tlm-btn btn-primary">
          Save
        </button>
      </footer>
    </Dialog>
  );
}

/**
 * Unlike the drawer, this component stays mounted while its panel is closed, so its hooks run on
 * every render and two of them are told whether it is open.
 */
function StatusPopover() {
  const [isOpen, setIsOpen] = useState(false);
  // Takes a layer while open instead of for as long as the component is mounted.
  const zIndex = useOverlayZWhen(isOpen);
  const panel = useRef<HTMLDivElement>(null);
  const trigger = useRef<HTMLButtonElement>(null);
  const close = () => setIsOpen(false);
  // The trigger is passed as well because it toggles by itself. If a press on it also counted as
  // outside, the panel would close first and the click would open it again.
  useClickOutside(panel, close, trigger);
  // The flag keeps a closed popover from claiming the Escape key.
  useEscape(close, zIndex, isOpen);
  return (
    <PopoverAnchor
      isOpen={isOpen}
      content={
        <div ref={panel} className="tlm-menu absolute top-full left-0 mt-1" style={{ zIndex }}>
          {['TODO', 'In Progress', 'Turned-In'].map((status) => (
            <HoverTooltip key={status} text={`Set to ${status}`}>
              <button type="button" className="tlm-menu-item" onClick={close}>
                {status}
              </button>
            </HoverTooltip>
          ))}
        </div>
      }
    >
      <button
        ref={trigger}
        type="button"
        className="tlm-btn btn-secondary"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        Status
      </button>
    </PopoverAnchor>
  );
}
