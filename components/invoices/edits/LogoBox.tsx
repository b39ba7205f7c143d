import { useEffect, useRef, useState } from 'react';
import { storedAddress } from '#core/api/storedFiles.ts';
import { setCompanyLogo } from '#core/services/companies.ts';
import { uploadFiles } from '#core/services/files.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useInvoice } from '../document/invoiceContext.ts';

const NOT_SAVED = "Couldn't save the logo. Try again.";

/** The company's logo, or the place for one. A press on it chooses another. */
export function LogoBox() {
  const { content, isFixed, change } = useInvoice();
  const { account } = content;
  const chooser = useRef<HTMLInputElement>(null);
  /** The address of the picture that is being saved. */
  const [preview, setPreview] = useState<string>();
  useEffect(() => () => URL.revokeObjectURL(preview ?? ''), [preview]);

  const save = async (file: File | undefined) => {
    if (!file) return;
    setPreview(URL.createObjectURL(file));
    const logo = await upload(file);
    const answer = typeof logo === 'string' ? await setCompanyLogo(account.id, logo) : logo;
    if (answer.success && typeof logo === 'string') change((now) => ({ ...now, account: { ...now.account, logo } }));
    else if (!answer.success) toastFailure(answer, NOT_SAVED);
    setPreview(undefined);
  };

  const address = preview ?? (account.logo ? storedAddress(account.logo) : undefined);
  // A canvas takes a picture from elsewhere only when it was asked for so.
  const picture = address && (
    <img src={address} crossOrigin="anonymous" alt="Logo" className="max-h-18 max-w-50 object-contain" />
  );
  if (isFixed) return picture ?? null;
  return (
    <div className={`relative ${address ? '' : 'no-print'}`}>
      <button
        type="button"
        className="flex min-h-10 items-center justify-end rounded-control hover:outline hover:outline-field"
        aria-label={address ? 'Change the logo' : undefined}
        disabled={preview !== undefined}
        onClick={() => chooser.current!.click()}
      >
        {picture ?? (
          <span className="rounded-control border border-dashed border-field px-4 py-5 text-12 text-ink-3">
            ADD YOUR LOGO HERE
          </span>
        )}
      </button>
      {preview !== undefined && (
        <span className="no-print absolute inset-0 flex items-center justify-center bg-surface/60">
          <Spinner />
        </span>
      )}
      <FileChooser ref={chooser} label="Logo" accept="image/*" onChoose={([file]) => void save(file)} />
    </div>
  );
}

/** Resolves to where it is stored. */
async function upload(file: File) {
  const answer = await uploadFiles([file]);
  if (!answer.success) return answer;
  return answer.files[0]?.file_path ?? ({ success: false } as const);
}
