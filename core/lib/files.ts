import { settings } from '../settings.ts';

export type FileIcon =
  | 'audio'
  | 'video'
  | 'spreadsheet'
  | 'document'
  | 'pdf'
  | 'archive'
  | 'presentation'
  | 'image'
  | 'file';

type ByExtension<Value> = Readonly<Record<string, Value>> & { readonly unknown: Value };

/** Extension to the kind of icon; a component draws it. */
export const FILE_TYPE_ICONS: ByExtension<FileIcon> = {
  mp3: 'audio',
  wav: 'audio',
  avi: 'video',
  mp4: 'video',
  mov: 'video',
  xls: 'spreadsheet',
  csv: 'spreadsheet',
  xlsx: 'spreadsheet',
  doc: 'document',
  docx: 'document',
  pdf: 'pdf',
  rar: 'archive',
  zip: 'archive',
  ppt: 'presentation',
  pptx: 'presentation',
  png: 'image',
  jpg: 'image',
  svg: 'image',
  jpeg: 'image',
  bmp: 'image',
  unknown: 'file',
};

export const FILE_TYPE_COLORS: ByExtension<string> = {
  pdf: '#ffc700',
  ppt: '#f1416c',
  pptx: '#f1416c',
  doc: '#009ef7',
  docx: '#009ef7',
  xls: '#50cd89',
  xlsx: '#50cd89',
  csv: '#50cd89',
  mov: '#373737',
  avi: '#373737',
  mp4: '#373737',
  unknown: '#606060',
};

/** Shown inline as pictures. */
export const IMAGE_EXTENSIONS: readonly string[] = ['png', 'jpg', 'svg', 'jpeg', 'bmp', 'ico'];

/** Opened in the document viewer. */
export const DOC_PREVIEW_EXTENSIONS: readonly string[] = ['pdf', 'doc', 'docx', 'ppt', 'pptx', 'xls', 'xlsx', 'csv'];

/** MIME type, or a part of it, to the preview of a file that is about to be uploaded. The last that fits counts. */
export const MIME_PREVIEW_IMAGES: Readonly<Record<string, string | ((file: Blob) => string)>> = {
  'image/': (file) => URL.createObjectURL(file),
  'text/plain': '/txt_file_preview.png',
  'text/csv': '/csv_file_preview.png',
  'application/vnd.ms-excel': '/excel_file_preview.png',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': '/excel_file_preview.png',
  'application/msword': '/word_file_preview.png',
};

/** The address of a stored file; whole addresses and local files stay as they are. */
export function getImageURL(path: string | null | undefined): string | undefined {
  if (!path) return undefined;
  return /^(https?|blob):/i.test(path) ? path : `${settings.CHAT_FILES_BASE}/${path.replace(/^\/+/, '')}`;
}

/** Whether a drag carries files from outside. */
export function containsFiles(event: { readonly dataTransfer: DataTransfer | null }): boolean {
  return event.dataTransfer?.types.includes('Files') ?? false;
}
