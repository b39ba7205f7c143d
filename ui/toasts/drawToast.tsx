import { CircleAlert, CircleCheck, Info, TriangleAlert, X } from 'lucide-react';
import type { ComponentProps, ComponentType } from 'react';
import { Bounce, type Id, toast, type ToastContentProps, type ToastOptions } from 'react-toastify/unstyled';
import { registerPersonalState } from '#core/session/personalState.ts';
import { isMac } from '../keyboard/isMac.ts';
import type { ErrorOptions, OfferOptions } from './toasts.ts';
import { useUndoKey } from './useUndoKey.ts';

const TOAST_DURATION_MS = 6000;

const SHARED: ToastOptions = {
  position: 'top-right',
  theme: 'light',
  transition: Bounce,
  hideProgressBar: false,
  role: 'status', // read out when the reader has finished its sentence
  className: 'tlm-toast tlm-light',
  closeButton: CloseButton,
};

/** For messages that stay until they are closed: most have much to tell. */
const WIDE: ToastOptions = { className: `${SHARED.className} is-wide` };

const STAYS: ToastOptions = {
  ...SHARED,
  autoClose: TOAST_DURATION_MS,
  closeOnClick: false,
  pauseOnHover: false,
};

export function toastSuccess(message: string, { toastId: about, ...options }: ToastOptions = {}): void {
  const looks = { type: 'success', icon: () => <CircleCheck className="tlm-i text-success-ink" /> } as const;
  if (about === undefined) toast(message, { ...STAYS, ...options, ...looks });
  else drawOnce(message, about, { ...options, ...looks });
}

/** Without a connection everything fails alike: said again, a message stays longer in place of piling up. */
export function toastError(message: string, { toastId: about = message, signal, ...options }: ErrorOptions = {}): void {
  if (signal?.aborted) return;
  const icon = () => <CircleAlert className="tlm-i text-danger-ink" />;
  const id = drawOnce(message, about, { ...options, type: 'error', icon });
  signal?.addEventListener('abort', () => toast.dismiss(id));
}

/** How often messages have been closed, by what they are about. One that is still fading keeps its id from the next. */
const closings = new Map<Id, number>();

/** A message takes the place of the one before it that is about the same. */
function drawOnce(message: string, about: Id, { onClose, ...options }: ToastOptions): Id {
  const closed = closings.get(about) ?? 0;
  const toastId = `${about} ${closed}`;
  if (toast.isActive(toastId)) {
    toast.update(toastId, { render: message });
    return toastId;
  }
  return toast(message, {
    ...STAYS,
    ...(options.autoClose === false && WIDE),
    ...options,
    toastId,
    onClose(...closing) {
      closings.set(about, closed + 1);
      onClose?.(...closing);
    },
  });
}

export function toastWarning(message: string, options?: ToastOptions): void {
  toast.warning(message, { ...STAYS, ...options, icon: () => <TriangleAlert className="tlm-i text-warning-ink" /> });
}

/** Takes all toasts away: what they told is over. */
export function clearToasts(): void {
  toast.dismiss();
}

/** Tells of a change that is already made; `undo` takes it back. */
export function toastUndoable(message: string, undo: () => unknown, options?: OfferOptions): void {
  offer(message, UndoButton, 'Undo', undo, options);
}

/** Offers the step that may follow, such as "Open" for what was just made. */
export function toastWithStep(message: string, label: string, step: () => unknown, options?: OfferOptions): void {
  offer(message, StepButton, label, step, options);
}

interface StepButtonProps extends Omit<ComponentProps<'button'>, 'onClick'> {
  readonly onClick: () => void;
}

/** It stays as long as its button has the focus, and ends with the session: nobody else takes the step. */
function offer(
  message: string,
  Button: ComponentType<StepButtonProps>,
  label: string,
  step: () => unknown,
  { duration = 5000, onClose, signal }: OfferOptions = {},
): void {
  if (signal?.aborted) return;
  let isOver = false; // though it may still be fading
  const end = () => {
    isOver = true;
    toast.dismiss(id);
  };
  const forget = registerPersonalState(end);
  const id = toast(
    ({ closeToast }) => (
      <>
        <span className="min-w-0 flex-1">{message}</span>
        <Button
          onFocus={() => toast.pause({ id })}
          onBlur={() => toast.play({ id })}
          onClick={() => {
            if (!isOver) attempt(step);
            isOver = true;
            closeToast();
          }}
        >
          {label}
        </Button>
      </>
    ),
    {
      ...SHARED,
      ...(duration === false && WIDE),
      autoClose: duration,
      closeOnClick: false,
      pauseOnHover: true,
      onClose() {
        forget();
        onClose?.();
      },
    },
  );
  signal?.addEventListener('abort', end);
}

function StepButton(props: StepButtonProps) {
  return (
    <button {...props} type="button" className="tlm-btn btn-sm text-primary-ink uppercase hover:bg-primary-tint" />
  );
}

function UndoButton(props: StepButtonProps) {
  useUndoKey(props.onClick);
  return <StepButton {...props} aria-keyshortcuts={isMac() ? 'Meta+Z' : 'Control+Z'} />;
}

/** A notice of something that happened elsewhere; a click on it runs `onClick`. */
export function toastNotification(title: string, body = '', onClick?: () => unknown, options?: ToastOptions): void {
  const length = onClick ? 'line-clamp-2' : 'block'; // what opens nothing can be read here alone
  const text = (
    <>
      <strong className="block font-semibold">{title}</strong>
      {body && <span className={`${length} text-ink-2`}>{body}</span>}
    </>
  );
  // A button for the keyboard's sake; its click is the toast's own.
  const content = onClick ? (
    <button type="button" className="min-w-0 flex-1 text-left">
      {text}
    </button>
  ) : (
    <div className="min-w-0 flex-1">{text}</div>
  );
  toast.info(content, {
    ...SHARED,
    autoClose: TOAST_DURATION_MS,
    closeOnClick: true,
    pauseOnHover: true,
    ...options,
    icon: () => <Info className="tlm-i text-primary-ink" />,
    className: `${SHARED.className} ${onClick ? 'cursor-pointer' : 'cursor-default'}`,
    onClick: () => onClick && attempt(onClick),
  });
}

function CloseButton({ closeToast }: Pick<ToastContentProps, 'closeToast'>) {
  return (
    <button
      type="button"
      className="tlm-btn btn-ghost btn-icon btn-sm ml-auto shrink-0"
      aria-label="Close"
      onClick={(event) => {
        event.stopPropagation(); // not a click on the toast itself
        closeToast(true);
      }}
    >
      <X className="tlm-i tlm-i-14" />
    </button>
  );
}

/** A failure at once must not keep the toast open; one that comes later goes on to the page's handler. */
function attempt(action: () => unknown): void {
  try {
    action();
  } catch (error) {
    console.warn('[Toast] The action of a toast failed:', error);
  }
}
