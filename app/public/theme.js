// Before the first paint, so that a dark page never flashes white. The store takes over from here.
try {
  document.body.classList.toggle('dark', localStorage.getItem('theme') === 'dark');
} catch {
  // No storage: the light theme.
}
