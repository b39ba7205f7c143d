import { Moon, Sun } from 'lucide-react';
import { Suspense, useEffect } from 'react';
import { useAppContext } from '#core/store/useAppContext.ts';
import { SECTIONS } from './sections.ts';

/** Every shared piece in its states, for development and browser tests. */
export default function GalleryPage() {
  const { state, setItem } = useAppContext();
  const isDark = state.dark;
  const setIsDark = (on: boolean) => setItem('dark', on);

  return (
    <main className="mx-auto max-w-[1120px] px-3 py-6 md:px-6">
      <header className="mb-4 flex items-center gap-3">
        <h1 className="flex-1 text-20 font-semibold">Components</h1>
        <fieldset className="tlm-segments no-print" aria-label="Theme">
          <button type="button" className="tlm-segment" aria-pressed={!isDark} onClick={() => setIsDark(false)}>
            <Sun className="tlm-i tlm-i-14" />
            Light
          </button>
          <button type="button" className="tlm-segment" aria-pressed={isDark} onClick={() => setIsDark(true)}>
            <Moon className="tlm-i tlm-i-14" />
            Dark
          </button>
        </fieldset>
      </header>
      <div className="gap-8 md:flex">
        <nav
          aria-label="Sections"
          className="no-print mb-6 flex gap-0.5 overflow-x-auto md:sticky md:top-28 md:mb-0 md:w-40 md:shrink-0 md:flex-col md:self-start"
        >
          {SECTIONS.map(({ id, title }) => (
            <a key={id} href={`#${id}`} className="tlm-btn btn-ghost md:justify-start">
              {title}
            </a>
          ))}
        </nav>
        <div className="min-w-0 flex-1">
          <Suspense fallback={<div className="tlm-skeleton h-96" />}>
            <Sections isDark={isDark} />
          </Suspense>
        </div>
      </div>
    </main>
  );
}

function Sections({ isDark }: { readonly isDark: boolean }) {
  // The browser looked for the linked section before there was one.
  useEffect(() => {
    document.getElementById(window.location.hash.slice(1))?.scrollIntoView();
  }, []);
  return SECTIONS.map(({ id, title, Content }) => (
    <section key={id} id={id} aria-labelledby={`${id}-title`} className="scroll-mt-28 pb-12">
      <h2 id={`${id}-title`} className="mb-4 text-16 font-semibold">
        {title}
      </h2>
      <div className="flex flex-col gap-5">
        <Content isDark={isDark} />
      </div>
    </section>
  ));
}
