const ENDINGS = {
  image: /\.(?:jpe?g|png|gif|webp|bmp)$/i,
  video: /\.(?:mp4|mov|webm|m4v|ogg|avi|mkv)$/i,
};

export type FileKind = keyof typeof ENDINGS | 'file';

/** How a file of a message is shown, by its MIME type, else by its ending. */
export function fileKind(type: string | null | undefined, path: string): FileKind {
  const kinds = Object.keys(ENDINGS) as (keyof typeof ENDINGS)[];
  return kinds.find((kind) => type?.startsWith(`${kind}/`)) ?? kinds.find((kind) => ENDINGS[kind].test(path)) ?? 'file';
}
