import { useState } from 'react';
import { explained } from '#core/api/explained.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { getImageURL } from '#core/lib/files.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { uploadFiles } from '#core/services/files.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

interface ChosenLogo {
  /** Of the picture on this machine. */
  readonly address: string;
  /** Where it is stored, once it is. */
  readonly path?: string;
}

/**
 * Puts another picture in the place of a company's logo. It shows at once; when the upload or `store`, which gets its
 * path, fails, the former one is back and the person is told.
 */
export function useLogoUpload(logo: string | null, store: (path: string) => Promise<ServiceResult<object>> | void) {
  const [chosen, setChosen] = useState<ChosenLogo>();
  const isUploading = chosen !== undefined && chosen.path === undefined;

  async function upload(file: File | undefined): Promise<void> {
    if (!file || isUploading) return;
    const address = URL.createObjectURL(file);
    setChosen({ address });
    const outcome = await send(file, address, store);
    if (typeof outcome === 'string') return setChosen({ address, path: outcome });
    URL.revokeObjectURL(address);
    setChosen(undefined);
    toastFailure(explained(outcome), "The logo couldn't be changed.");
  }

  return {
    /** The picture in view. */
    address: chosen && (isUploading || chosen.path === logo) ? chosen.address : getImageURL(logo),
    isUploading,
    upload,
  };
}

/** Gives the path of the stored picture, else why there is none. */
async function send(
  file: File,
  address: string,
  store: Parameters<typeof useLogoUpload>[1],
): Promise<string | ServiceFailure> {
  const picture = new Image();
  picture.src = address;
  const isShown = await picture.decode().then(
    () => true,
    () => false,
  );
  if (!isShown) return ownRefusal('This file is no picture that invoices can show. Choose a PNG or JPEG.');
  const uploaded = await uploadFiles([file]);
  if (!uploaded.success) return uploaded;
  const path = uploaded.files[0]?.file_path;
  if (!path) return ownRefusal('');
  const stored = await store(path);
  return stored && !stored.success ? stored : path;
}
