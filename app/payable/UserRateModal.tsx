interface UserRateModalProps {
  readonly isOpen: boolean;
  readonly onConfirm: (rate: string) => void;
  readonly onClose: () => void;
}

/** Asks for a worker's new hourly rate. */
export function UserRateModal(_props: UserRateModalProps) {
  return null;
}
