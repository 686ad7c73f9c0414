import { useEffect, useRef, useState } from 'react';
import styles from './welcome_pictures.module.css';

const files = import.meta.glob<string>('/assets/welcome/*.avif', {
  eager: true,
  query: '?url',
  import: 'default',
});

const shownFor = 5_000;

const shuffle = (pictures: string[]) =>
  pictures
    .map((picture) => ({ picture, place: Math.random() }))
    .sort((one, other) => one.place - other.place)
    .map(({ picture }) => picture);

/** The pictures in another order at every opening. */
export function useWelcomePictures(): string[] {
  return useState(() => shuffle(Object.values(files)))[0];
}

interface WelcomePicturesProps {
  pictures: string[];
  current: number;
  onShow: (index: number) => void;
}

/** Turns by itself and by a swipe. A picture is loaded when its turn is next, not before. */
export function WelcomePictures({ pictures, current, onShow }: WelcomePicturesProps) {
  const strip = useRef<HTMLDivElement>(null);
  const [reached, setReached] = useState(-1);

  // Nothing on the page waits for a picture.
  useEffect(() => setReached(1), []);

  useEffect(() => {
    if (pictures.length < 2) return;
    const timer = setTimeout(() => {
      const shown = strip.current;
      const next = (current + 1) % pictures.length;
      shown?.scrollTo({ left: next * shown.clientWidth, behavior: 'smooth' });
    }, shownFor);
    return () => clearTimeout(timer);
  }, [current, pictures.length]);

  const follow = () => {
    const shown = strip.current;
    if (!shown) return;
    const index = Math.round(shown.scrollLeft / shown.clientWidth);
    setReached((before) => Math.max(before, index + 1));
    if (index !== current) onShow(index);
  };

  return (
    <div ref={strip} className={styles.pictures} onScroll={follow} aria-hidden="true">
      {pictures.map((picture, index) => (
        <div key={picture} className={styles.picture}>
          {index <= reached && <img src={picture} alt="" decoding="async" fetchPriority="low" />}
        </div>
      ))}
    </div>
  );
}
