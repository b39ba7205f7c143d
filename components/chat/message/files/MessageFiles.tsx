/*
 * Draws the files of a message, each by its kind. Pictures are thumbnails that open the chat's
 * viewer, films get a player, and other files are a link or, with `isViewed`, a button for the
 * viewer. A picture whose thumbnail fails to load turns into such a link, so its name stays within
 * reach.
 */
import { Download } from 'lucide-react';
import { useState } from 'react';
import { FileTypeIcon } from '#components/files/thumbnail/FileTypeIcon.tsx';
import { useChat } from '../../chatContext.ts';
import type { MessageFile } from './filesOfMessage.ts';

interface MessageFilesProps {
  readonly files: readonly MessageFile[];
  /** Whether all files open in the chat's viewer, which else has its pictures alone. */
  readonly isViewed?: boolean;
}

/** The pictures, films and other files of a message. */
export function MessageFiles({ files, isViewed = false }: MessageFilesProps) {
  const { openPicture } = useChat();
  return files.map((file) => {
    // Has to come before the switch, as the branches below need an address to open or play. A film
    // without one is just an icon and a name, with nothing to press.
    if (!file.address) return <FileName key={file.id} name={file.name} />;
    switch (file.kind) {
      case 'image':
        return <Picture key={file.id} file={file} />;
      case 'video':
        return (
          // oxlint-disable-next-line jsx-a11y/media-has-caption -- people's own films have none
          <video
            key={file.id}
            className="tlm-film"
            src={file.address}
            controls
            preload="metadata"
            aria-label={file.name}
          >
            Sorry, your browser doesn't support embedded videos.
          </video>
        );
      case 'file':
        // The viewer is asked by file id, which it knows for these files only when `isViewed` is
        // set; otherwise the browser opens the address in a new tab.
        return isViewed ? (
          <button key={file.id} type="button" className="tlm-file" onClick={() => openPicture(file.id)}>
            <FileName name={file.name} />
          </button>
        ) : (
          <FileLink key={file.id} file={file} />
        );
    }
  });
}

function FileLink({ file: { address, name } }: { readonly file: MessageFile }) {
  return (
    <a className="tlm-file" href={address} target="_blank" rel="noopener noreferrer">
      <FileName name={name} />
      <Download className="tlm-i tlm-i-14" />
    </a>
  );
}

/**
 * The `bdi` element keeps the direction of a name to itself, so a right-to-left one doesn't
 * reorder what stands beside it.
 */
function FileName({ name }: { readonly name: string }) {
  return (
    <>
      <FileTypeIcon name={name} className="tlm-i" />
      <bdi className="truncate">{name}</bdi>
    </>
  );
}

/** One that can't be had leaves its name: a message may hold nothing else. */
function Picture({ file }: { readonly file: MessageFile }) {
  const { id, thumbnail, name } = file;
  const { openPicture } = useChat();
  // Stays set while the picture is mounted, so the link isn't swapped for the broken thumbnail
  // again.
  const [hasFailed, setHasFailed] = useState(false);
  if (hasFailed) return <FileLink file={file} />;
  return (
    <button type="button" className="tlm-picture" onClick={() => openPicture(id)}>
      <img src={thumbnail} alt={name} loading="lazy" referrerPolicy="no-referrer" onError={() => setHasFailed(true)} />
    </button>
  );
}
