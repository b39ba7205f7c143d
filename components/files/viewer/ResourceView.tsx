/*
 * Draws one entry of the viewer by its kind. `resourceKind` picks a component from a table, and
 * all of them take the same props. The views here lie in a `ResourceCard` and place `children`
 * above their content, so the description stands in the same spot. Two of them hand over when they
 * can't show the entry: a link that fails as a picture becomes a page, and a document without a
 * frame address becomes a file card. Pages and documents share one sandboxed frame.
 */
import { ExternalLink, FileText, Film, Image, Link, Pencil, StickyNote } from 'lucide-react';
import { type ComponentType, type ReactNode, useState } from 'react';
import { storedAddress } from '#core/api/storedFiles.ts';
import { DOC_PREVIEW_EXTENSIONS, getImageURL } from '#core/lib/files.ts';
import { safeLink } from '#core/lib/links.ts';
import { openImageNewTab } from '#core/lib/openImageNewTab.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { MarkdownFileViewer } from '../markdown/MarkdownFileViewer.tsx';
import { FileTypeIcon } from '../thumbnail/FileTypeIcon.tsx';
import { useMayEditFiles } from '../useMayEditFiles.ts';
import type { ViewedResource } from '../viewedResource.ts';
import { DownloadButton } from './DownloadButton.tsx';
import { EditResourceModal } from './EditResourceModal.tsx';
import { documentFrameAddress, linkFrameAddress } from './frameAddress.ts';
import { ResourceCard } from './ResourceCard.tsx';
import { type ResourceKind, resourceKind } from './resourceKind.ts';

interface ResourceViewProps {
  readonly file: ViewedResource;
  readonly onClose: () => void;
  /** Receives what was changed of the entry and is saved. */
  readonly onSaved: (fields: ViewedResource) => void;
  /** Stands between the entry's name and the entry. */
  readonly children: ReactNode;
}

/**
 * The `Record` type demands a view for each `ResourceKind`, so a new kind without one fails the
 * type check. The functions can be named before they are defined because declarations are hoisted.
 */
const VIEWS: Readonly<Record<ResourceKind, ComponentType<ResourceViewProps>>> = {
  note: Note,
  markdown: MarkdownFileViewer,
  picture: Picture,
  video: Video,
  link: LinkedPage,
  document: Document,
  file: FileCard,
};

/** One entry, shown by its kind. */
export function ResourceView(props: ResourceViewProps) {
  const View = VIEWS[resourceKind(props.file)];
  return <View {...props} />;
}

/**
 * The body is HTML and is drawn through `SafeHtml`; a missing or empty one gives the placeholder
 * text.
 */
function Note({ file, onClose, children }: ResourceViewProps) {
  return (
    <ResourceCard
      icon={<StickyNote className="tlm-i" />}
      title={file.name || file.label || 'Note'}
      onClose={onClose}
      className="w-[820px]"
    >
      {children}
      <div className="tlm-scrollbar overflow-y-auto px-6 py-4">
        {file.body ? (
          <SafeHtml className="tlm-rich-text" html={file.body} />
        ) : (
          <p className="text-ink-3">This note is empty.</p>
        )}
      </div>
    </ResourceCard>
  );
}

function Picture(props: ResourceViewProps) {
  const { file, onClose, children } = props;
  const { type, name = '', filename, preview } = file;
  // The address made from `filename` wins over the preview. With neither, the card keeps its dark
  // area but has no picture and no download button.
  const address = getImageURL(filename) ?? preview ?? undefined;
  const [isBroken, setIsBroken] = useState(false);
  if (isBroken && type === 'link') return <LinkedPage {...props} />; // its address only ends like that of a picture
  return (
    <ResourceCard
      icon={<Image className="tlm-i" />}
      title={name}
      actions={address && <DownloadButton address={address} name={name} />}
      onClose={onClose}
      className="size-full"
    >
      {children}
      <div className="[container-type:size] flex min-h-0 flex-1 items-center justify-center bg-black text-white">
        {address && (
          <button type="button" aria-label="Open in a new window" onClick={() => openImageNewTab(address)}>
            <img
              src={address}
              alt={withoutDirectionMarks(name)}
              className="max-h-[100cqh] max-w-[100cqw] object-contain"
              onError={() => setIsBroken(true)}
            />
          </button>
        )}
      </div>
    </ResourceCard>
  );
}

function Video({ file, onClose, children }: ResourceViewProps) {
  const { name = '', filename, file_path } = file;
  // `||` lets an empty `filename` give way to `file_path`. With neither, the player has no source
  // and the download button is left out.
  const path = filename || file_path;
  const address = path && storedAddress(path);
  return (
    <ResourceCard
      icon={<Film className="tlm-i" />}
      title={name}
      actions={address && <DownloadButton address={address} name={name} />}
      onClose={onClose}
      className="size-full"
    >
      {children}
      {/* oxlint-disable-next-line jsx-a11y/media-has-caption -- people upload none */}
      <video controls className="min-h-0 w-full flex-1 bg-black">
        {address && <source src={address} type="video/mp4" />}
        Your browser does not support the video tag.
      </video>
    </ResourceCard>
  );
}

/**
 * Has three outcomes: a frame address shows the page inside the card, a link address alone gives a
 * note with an "Open" button, and neither leaves just the note. After an edit the new address is
 * passed on as both `url` and `filename`, because this view reads `filename` first.
 */
function LinkedPage({ file, onClose, onSaved, children }: ResourceViewProps) {
  const [isEditing, setIsEditing] = useState(false);
  const { id, type = '', name = '', filename, url, resource_type } = file;
  // The hook must stay on the left of `&&`. On the right it would be skipped for other links, and
  // React needs the same hooks at each drawing.
  const mayEdit = useMayEditFiles() && resource_type === 'project_resource'; // other links are files, numbered apart
  const address = safeLink(filename);
  // Kept apart from `address`, since a page may be fit for a tab of its own but not for a frame.
  const frame = linkFrameAddress(filename);
  return (
    <ResourceCard
      icon={<PageIcon file={file} />}
      title={name}
      actions={
        <>
          {address && (
            <a className="tlm-btn btn-ghost btn-icon" aria-label="Open in a new tab" {...inNewTab(address)}>
              <ExternalLink className="tlm-i" />
            </a>
          )}
          {id && mayEdit && (
            <HoverTooltip text="Edit URL">
              <button
                type="button"
                className="tlm-btn btn-ghost btn-icon"
                aria-label="Edit URL"
                onClick={() => setIsEditing(true)}
              >
                <Pencil className="tlm-i" />
              </button>
            </HoverTooltip>
          )}
        </>
      }
      onClose={onClose}
      className="size-full"
    >
      {children}
      {frame ? (
        <ForeignPage address={frame} title={name} />
      ) : (
        <div className="tlm-empty flex-1 justify-center">
          <ExternalLink className="tlm-i" />
          {address ? 'This page opens only in a tab of its own.' : 'This link has no web address that can be opened.'}
          {address && (
            <a className="tlm-btn btn-primary" {...inNewTab(address)}>
              Open
            </a>
          )}
        </div>
      )}
      {id && mayEdit && (
        <EditResourceModal
          resource={{ id, url: filename || url || '', name, type }}
          isOpen={isEditing}
          onClose={() => setIsEditing(false)}
          onUpdate={(saved) => onSaved({ url: saved.url, filename: saved.url, name: saved.name, label: saved.name })}
        />
      )}
    </ResourceCard>
  );
}

function Document(props: ResourceViewProps) {
  const { file, onClose, children } = props;
  const { name = '', filename } = file;
  const frame = documentFrameAddress(filename ?? '');
  // The card still offers the download, as long as there is a `filename`.
  if (!frame) return <FileCard {...props} />;
  return (
    <ResourceCard
      icon={<PageIcon file={file} />}
      title={name}
      actions={<DownloadButton address={storedAddress(filename ?? '')} name={name} />}
      onClose={onClose}
      className="size-full"
    >
      {children}
      <ForeignPage address={frame} title={name} />
    </ResourceCard>
  );
}

/**
 * The heading prefers `filename`, while the download is saved under `name`. Without a `filename`
 * there is nothing to fetch, so the button is left out.
 */
function FileCard({ file, onClose, children }: ResourceViewProps) {
  const { name = '', filename } = file;
  return (
    <ResourceCard
      icon={<FileTypeIcon className="tlm-i" name={name} />}
      title={filename || name}
      onClose={onClose}
      className="w-[400px]"
    >
      {children}
      {filename && (
        <div className="flex justify-center p-6">
          <DownloadButton address={storedAddress(filename)} name={name} label="Download file" />
        </div>
      )}
    </ResourceCard>
  );
}

function PageIcon({ file: { preview, filename } }: Pick<ResourceViewProps, 'file'>) {
  // The empty `alt` keeps screen readers from announcing a picture that only decorates the title
  // beside it.
  if (preview) return <img src={preview} alt="" className="size-5 object-contain" />;
  // Looks for the extension anywhere in the address, so a query after it doesn't hide it. A
  // missing `filename` matches nothing and gives the link icon.
  const isDocument = DOC_PREVIEW_EXTENSIONS.some((part) => filename?.includes(part));
  return isDocument ? <FileText className="tlm-i" /> : <Link className="tlm-i" />;
}

/** May do what pages do, downloads and tabs of its own included, but never lead our window elsewhere. */
function ForeignPage({ address, title }: { readonly address: string; readonly title: string }) {
  // The sandbox forbids whatever it doesn't list. No `allow-top-navigation` token is there, which
  // is what keeps the page from steering our window; adding one would give that up.
  // `allow-same-origin` lets the page keep its own origin, and with it its cookies and storage.
  // Tabs that it opens are free of these limits, so they work like ordinary ones.
  return (
    <iframe
      src={address}
      title={title}
      sandbox="allow-scripts allow-same-origin allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox allow-downloads"
      referrerPolicy="no-referrer"
      allowFullScreen
      className="min-h-0 w-full flex-1 bg-white"
    />
  );
}

/**
 * Shared by both links of `LinkedPage`, so they open alike: the new tab gets no `window.opener`
 * and no referrer.
 */
const inNewTab = (address: string) => ({ href: address, target: '_blank', rel: 'noopener noreferrer' });
