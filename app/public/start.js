// Runs before the first paint and before the client's own code is there.

// A page of another origin could lay the client under its own and have people press what they don't see.
if (isWithinForeignPage()) {
  window.stop(); // the client's code, too
  document.documentElement.remove();
}

function isWithinForeignPage() {
  try {
    for (let frame = window; frame !== frame.parent; frame = frame.parent) {
      if (frame.parent.location.origin !== location.origin) return true;
    }
    return false;
  } catch {
    return true; // only pages of the same origin can be read
  }
}

// A dark page never flashes white. The store takes over from here.
try {
  document.body?.classList.toggle('dark', localStorage.getItem('theme') === 'dark');
} catch {
  // No storage: the light theme.
}

// Laying out the loading screen would hold up a quick start, which is over before anybody could read it.
setTimeout(() => {
  const screen = document.querySelector('.tlm-loading');
  if (!screen) return;
  screen.removeAttribute('hidden');
  const { fonts } = JSON.parse(document.querySelector('meta[name="page-files"]')?.content ?? '{}');
  const sheet = { rel: 'stylesheet', crossOrigin: '', href: `/${fonts}` };
  if (fonts) document.head.append(Object.assign(document.createElement('link'), sheet)); // the client's code loads them later
}, 300);
