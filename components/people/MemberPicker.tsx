import { useId, useRef, useState, type ReactNode } from 'react';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { useOverlayZWhen } from '#ui/overlay/overlayStack.ts';
import { AddPersonAvatar } from './AddPersonAvatar.tsx';
import { MemberMenu, type MemberChoice, type PickerMember } from './MemberMenu.tsx';

type MemberPickerProps<Member extends PickerMember> = MemberChoice<Member> & {
  /** The list never closes itself after a pick. */
  readonly visible: boolean;
  readonly setVisible: (isVisible: boolean) => void;
  readonly disabled?: boolean;
  /** What stands in the button that opens the list, in place of a dashed circle; so no button itself. */
  readonly renderTrigger?: () => ReactNode;
  /** A fixed level, in place of the next one of the overlay stack. */
  readonly zIndex?: number;
  /** The element that holds the list. */
  readonly getPopupContainer?: () => Element | null;
};

/** Chooses one or several people from a searchable list. */
export function MemberPicker<Member extends PickerMember>({
  visible,
  setVisible,
  disabled = false,
  renderTrigger,
  zIndex,
  getPopupContainer,
  ...choice
}: MemberPickerProps<Member>) {
  const trigger = useRef<HTMLButtonElement>(null);
  const panelId = useId();
  const [search, setSearch] = useState('');
  const isOpen = visible && !disabled;
  const level = useOverlayZWhen(isOpen);
  const close = () => setVisible(false);

  return (
    <>
      <button
        ref={trigger}
        type="button"
        disabled={disabled}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        aria-controls={panelId}
        className={`tlm-target rounded-full disabled:pointer-events-none disabled:opacity-50 ${renderTrigger ? 'inline-flex' : 'hidden md:inline-flex'}`}
        onClick={() => setVisible(!visible)}
      >
        {renderTrigger ? renderTrigger() : <AddPersonAvatar label="Add member" />}
      </button>
      <Dropdown
        isOpen={isOpen}
        id={panelId}
        label="Members"
        trigger={trigger}
        className="tlm-menu w-[250px]"
        level={zIndex ?? level}
        container={getPopupContainer?.()}
        onClose={close}
      >
        <MemberMenu {...choice} search={search} onSearch={setSearch} onClose={close} />
      </Dropdown>
    </>
  );
}
