import { useRef } from 'react';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { FormField } from '#ui/forms/FormField.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { useLogoUpload } from '../useLogoUpload.ts';

interface LogoFieldProps {
  readonly logo: ReturnType<typeof useLogoUpload>;
  /** Its path. */
  readonly value: string;
}

/** The company's logo in a form. A click on it chooses another one. */
export function LogoField({ logo: { address, isUploading, upload }, value }: LogoFieldProps) {
  const chooser = useRef<HTMLInputElement>(null);
  return (
    <FormField name="logo" label="Logo:" value={value} className="[&>.input-label]:font-semibold">
      {(control) => (
        <>
          <button
            {...control}
            type="button"
            aria-busy={isUploading}
            className="tlm-light relative grid size-37.5 cursor-pointer place-items-center overflow-hidden rounded-control border border-field bg-white p-3 text-12 text-ink-2"
            onClick={() => chooser.current!.click()}
          >
            {address ? (
              <img src={address} alt="Change the logo" className="max-h-full max-w-full" />
            ) : (
              'ADD YOUR LOGO HERE'
            )}
            {isUploading && (
              <span className="absolute inset-0 grid place-items-center bg-black/50 text-white">
                <Spinner size="lg" />
              </span>
            )}
          </button>
          <FileChooser ref={chooser} label="Choose a logo" accept="image/*" onChoose={([file]) => void upload(file)} />
        </>
      )}
    </FormField>
  );
}
