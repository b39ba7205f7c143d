import { type ComponentProps, createContext, type ReactNode, useContext } from 'react';
import { FrameQuestions, useGuardedSteps } from '../hooks/useGuardedSteps.ts';
import { Dialog } from './Dialog.tsx';
import { DialogHead } from './DialogHead.tsx';
import { FormTabs } from './FormTabs.tsx';
import { FULL_ON_PHONES } from './fullOnPhones.ts';

interface ListDialogProps extends Pick<ComponentProps<typeof FormTabs>, 'tabs' | 'start'> {
  readonly title: string;
  /** Stands above the tabs. */
  readonly above?: ReactNode;
  readonly onClose: () => void;
  /** Its width. */
  readonly className: string;
}

const CloseList = createContext(() => {});

/** A dialog with a list, and the form for a new entry in a tab of its own. It asks before something typed there is lost. */
export function ListDialog({ title, above, onClose, className, ...tabs }: ListDialogProps) {
  const { questions, guard } = useGuardedSteps();
  const close = () => guard(onClose);
  return (
    <Dialog
      name={title}
      // Its head and tabs stay in place while one tab is longer than the other.
      className={`${className} md:mt-[10vh] md:max-h-[80vh] md:self-start ${FULL_ON_PHONES}`}
      onClose={close}
    >
      <DialogHead title={title} onClose={close} />
      <div className="tlm-scrollbar flex-1 scroll-py-8 overflow-auto px-6 pt-4 max-md:px-4">
        <FrameQuestions value={questions}>
          <CloseList value={close}>
            {above}
            <FormTabs label={title} {...tabs} />
          </CloseList>
        </FrameQuestions>
      </div>
    </Dialog>
  );
}

/** Stays in view below the list: the way out, and what can be done with the list. */
export function ListFoot({ children }: { readonly children?: ReactNode }) {
  const close = useContext(CloseList);
  return (
    <div className="sticky bottom-0 z-1 -mx-6 mt-4 flex flex-wrap items-center justify-end gap-2 border-t border-line bg-raised px-6 py-3 max-md:-mx-4 max-md:px-4">
      <button type="button" className="tlm-btn btn-secondary" onClick={close}>
        Close
      </button>
      {children}
    </div>
  );
}
