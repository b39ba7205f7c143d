/** The task that a link from outside names: "42" for tallowmere://task/42. */
export function parseDeepLink(link: string | undefined): string | undefined {
  if (!link || !URL.canParse(link)) return undefined;
  const { protocol, hostname, pathname } = new URL(link);
  if (protocol !== 'tallowmere:' || hostname !== 'task') return undefined;
  const [taskId = ''] = pathname.replace(/^\/+/, '').split('/');
  try {
    return decodeURIComponent(taskId) || undefined;
  } catch {
    return undefined;
  }
}
