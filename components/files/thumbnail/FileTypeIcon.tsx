import {
  Archive,
  File,
  FileText,
  FileType,
  Film,
  Image,
  Music,
  Presentation,
  Sheet,
  type LucideIcon,
  type LucideProps,
} from 'lucide-react';
import { FILE_TYPE_ICONS, type FileIcon } from '#core/lib/files.ts';
import { byExtension } from './byExtension.ts';

const ICONS: Readonly<Record<FileIcon, LucideIcon>> = {
  audio: Music,
  video: Film,
  spreadsheet: Sheet,
  document: FileText,
  pdf: FileType,
  archive: Archive,
  presentation: Presentation,
  image: Image,
  file: File,
};

/** The icon for the kind of file that the ending of a name tells. */
export function FileTypeIcon({ name, ...look }: Omit<LucideProps, 'name'> & { readonly name: string }) {
  const Icon = ICONS[byExtension(FILE_TYPE_ICONS, name)];
  return <Icon {...look} />;
}
