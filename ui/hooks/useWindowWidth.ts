import { useLayoutEffect, useState } from 'react';

/** In pixels; 0 while the first rendering goes on. */
export function useWindowWidth(): number {
  const [width, setWidth] = useState(0);
  useLayoutEffect(() => {
    const measure = () => setWidth(window.innerWidth);
    measure();
    window.addEventListener('resize', measure);
    return () => window.removeEventListener('resize', measure);
  }, []);
  return width;
}
