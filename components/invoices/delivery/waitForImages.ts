/** Resolves once no image in the element is loading any more, or after `limit` milliseconds. */
export async function waitForImages(element: HTMLElement | null, limit = 4000): Promise<void> {
  const loading = [...(element?.querySelectorAll('img') ?? [])].filter((image) => !image.complete);
  if (loading.length === 0) return;
  const done = new AbortController();
  const { signal } = done;
  await Promise.race([
    new Promise((resolve) => setTimeout(resolve, limit)),
    Promise.all(
      loading.map(
        (image) =>
          new Promise((resolve) => {
            image.addEventListener('load', resolve, { signal });
            image.addEventListener('error', resolve, { signal });
          }),
      ),
    ),
  ]);
  done.abort();
}
