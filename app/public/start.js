// Runs before the first paint and before the client's own code is there.

// A dark page never flashes white. The store takes over from here.
try {
  document.body.classList.toggle('dark', localStorage.getItem('theme') === 'dark');
} catch {
  // No storage: the light theme.
}

// Laying out the loading screen would hold up a quick start, which is over before anybody could read it.
setTimeout(() => document.querySelector('.tlm-loading')?.removeAttribute('hidden'), 300);
