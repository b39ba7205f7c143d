/**
 * Makes pictures of other servers a part of a copied document. Those that the browser has shown already may not be drawn:
 * it keeps them without their server's leave. What can't be fetched stays as it is.
 */
export async function takeInImages(copy: HTMLElement): Promise<void> {
  const foreign = [...copy.querySelectorAll('img')].filter(
    ({ src }) => /^http/.test(src) && !src.startsWith(location.origin),
  );
  await Promise.all(
    foreign.map(async (image) => {
      try {
        const answer = await fetch(image.src, { cache: 'reload' });
        if (answer.ok) image.src = await readAsAddress(await answer.blob());
      } catch (error) {
        console.warn('[invoice-pdf] A picture could not be fetched:', error);
      }
    }),
  );
}

function readAsAddress(picture: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error!);
    reader.readAsDataURL(picture);
  });
}
