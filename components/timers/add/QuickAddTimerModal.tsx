interface QuickAddTimerModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Opens the form with everything in place of this one. */
  readonly onSwitchToDetailed?: () => void;
}

/** Records work that is done already: how long, on what. */
export function QuickAddTimerModal(_props: QuickAddTimerModalProps) {
  return null;
}
