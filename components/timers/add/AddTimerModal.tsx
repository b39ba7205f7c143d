interface AddTimerModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
}

/** Records work that is done already, with everything that can be told of it. */
export function AddTimerModal(_props: AddTimerModalProps) {
  return null;
}
