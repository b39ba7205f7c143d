import { EnhancedResourceCarousel } from '#components/files/viewer/EnhancedResourceCarousel.tsx';
import { viewerSteps } from '#components/files/viewer/viewerSteps.ts';
import type { ShownMessage } from '../chatRoom.ts';
import type { FileKind } from '../message/files/fileKind.ts';
import { picturesOf } from './picturesOf.ts';

interface PictureViewerProps {
  readonly messages: readonly ShownMessage[];
  /** What it shows besides pictures: nothing, unless told. */
  readonly kinds?: readonly FileKind[];
  /** The `key` of the picture on show; none while the viewer is closed. */
  readonly open: string | undefined;
  readonly onOpen: (key: string | undefined) => void;
}

/** Shows the pictures of a room, and other files if wanted, over the page, one at a time. */
export function PictureViewer({ messages, kinds, open, onOpen }: PictureViewerProps) {
  if (open === undefined) return null;
  const pictures = picturesOf(messages, kinds);
  const index = pictures.findIndex(({ key }) => key === open);
  return (
    <EnhancedResourceCarousel
      files={pictures.map(({ file }) => file)}
      source="Chat"
      {...viewerSteps(index, (at) => onOpen(pictures[at]?.key), pictures.length)}
    />
  );
}
