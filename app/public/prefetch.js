// Asks for the files of the page at this address, which the client would do only once it has started.
const known = document.querySelector('meta[name="page-files"]'); // none while the client is being developed
if (known) {
  const { files, pages } = JSON.parse(known.content);
  for (const at of pages[location.pathname.split('/')[1]] ?? []) {
    const isStyle = files[at].endsWith('.css');
    const link = Object.assign(document.createElement('link'), {
      rel: isStyle ? 'preload' : 'modulepreload',
      as: isStyle ? 'style' : 'script',
      crossOrigin: '',
      href: `/${files[at]}`,
    });
    document.head.append(link);
  }
}

// Sends the requests that an owner's day begins with while the client's own code is still on its way. Whoever sends the
// same there takes the answer over: see core/api/takePrefetched.ts.
try {
  const session = JSON.parse(localStorage.getItem('userData'));
  const token = session?.access_token || session?.auth_token;
  const isOwner = session?.role === 'admin' || session?.companyUser?.user_role === 'admin';
  const isInTime = window.prefetched !== null;
  const { pathname, search } = location;
  const isTeamList =
    ['', '?sort=sort-priority&client_status=active'].includes(search) &&
    (localStorage.getItem('standupHubTab') ?? 'team') === 'team' &&
    localStorage.getItem('userTasksViewMode') !== 'board';
  const hidesWeeks = localStorage.getItem('weekly-summary-card:dismissed-week') !== null;
  const requests = {
    '/home': ['home/owner-summary?'],
    '/user-tasks': [
      isTeamList &&
        'tasks/search?search=&tab=manage&sort=priority&direction=asc&page=1&user_ids=&status=&client_status=active&hide_guest=true&project_ids=&owner=all',
      !hidesWeeks && 'me/weekly-summary?',
    ],
  }[pathname];
  if (isInTime && token && isOwner && requests) {
    const { apiBase } = document.currentScript.dataset;
    const authorization = `Bearer ${token}`;
    window.prefetched = requests.filter(Boolean).map((request) => {
      const url = `${apiBase}/api/${request}`;
      const answer = fetch(url, {
        cache: 'no-store',
        headers: { authorization },
        signal: AbortSignal.timeout(30_000),
      }).then(async (response) => {
        const { ok, status, statusText } = response;
        return { ok, status, statusText, body: await response.json() };
      });
      answer.catch(() => undefined); // the client asks again, and tells if that fails too
      return { url, authorization, answer };
    });
  }
} catch {
  // Nobody is signed in, or the browser refuses its storage.
}
