/*
 * Lays out the gallery: a theme switch, a list of links and the sections themselves. The address
 * decides what is shown, and the app store holds the theme, which is handed on to each section.
 * Sections load their code lazily, so they sit under a Suspense boundary, while the header and the
 * links stay outside it and can be used in the meantime.
 */
import { Moon, Sun } from 'lucide-react';
import { Suspense } from 'react';
import { Link, useMatch } from 'react-router';
import { useAppContext } from '#core/store/useAppContext.ts';
import { SECTIONS } from './sections.ts';

/** Every shared piece in its states, or those of one section, for development and browser tests. */
export default function GalleryPage() {
  // The theme is written to the app's own store, not to local state, so switching it here reaches
  // whatever else reads that store.
  const { state, setItem } = useAppContext();
  const isDark = state.dark;
  const setIsDark = (on: boolean) => setItem('dark', on);
  // Undefined at /gallery itself, which then shows all sections. An id that is not in the table
  // matches none: no link is marked and the content area stays empty. A single section also gets a
  // wider page, 1560 instead of 1120 pixels.
  const section = useMatch('/gallery/:section')?.params.section;

  return (
    <main className={`mx-auto px-3 py-6 md:px-6 ${section ? 'max-w-[1560px]' : 'max-w-[1120px]'}`}>
      <header className="mb-4 flex items-center gap-3">
        <h1 className="flex-1 text-20 font-semibold">
          <Link to="/gallery" className="text-ink">
            Components
          </Link>
        </h1>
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
            <Link
              key={id}
              to={`/gallery/${id}`}
              aria-current={id === section ? 'page' : undefined}
              className={`tlm-btn btn-ghost md:justify-start ${id === section ? 'bg-primary-tint text-primary-ink' : ''}`}
            >
              {title}
            </Link>
          ))}
        </nav>
        <div className="min-w-0 flex-1">
          <Suspense fallback={<div className="tlm-skeleton h-96" />}>
            {SECTIONS.filter(({ id }) => !section || id === section).map(({ id, title, Content }) => (
              <section key={id} id={id} aria-labelledby={`${id}-title`} className="pb-12">
                <h2 id={`${id}-title`} className="mb-4 text-16 font-semibold">
                  {title}
                </h2>
                <div className="flex flex-col gap-5">
                  <Content isDark={isDark} />
                </div>
              </section>
            ))}
          </Suspense>
        </div>
      </div>
    </main>
  );
}
