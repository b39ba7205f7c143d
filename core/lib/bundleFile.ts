/**
 * The file of the client's bundle that answers a path. Every address of the application gets the page itself, whatever
 * a token in it looks like; a missing part of an older build gets nothing, so that its load is seen to fail.
 */
export function bundleFile(pathname: string, exists: (file: string) => boolean): string | undefined {
  const file = decode(pathname).replace(/^\/+/, '');
  if (file !== '' && !file.split(/[\\/]/).includes('..') && exists(file)) return file;
  return file.startsWith('assets/') ? undefined : 'index.html';
}

function decode(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return '';
  }
}
