import type { CSSOptions } from 'vite';

type StylePlugins = Exclude<CSSOptions['postcss'], string | undefined>['plugins'];

/** The oldest browser served: the last one for Android 6. */
export const oldestBrowser = 'chrome106';

/** What it can't read in styles, how one asks for that, and what comes closest. */
const newer = [
  {
    value: /color-mix\(in srgb, (var\(.+?\)) (\d+)%, (transparent|var\(.+?\))\)/g,
    known: 'color: color-mix(in srgb, red, red)',
    older: (_: string, one: string, share: string, other: string) => (Number(share) < 50 ? other : one),
  },
  { value: /([\d.]+)dvh/g, known: 'height: 1dvh', older: '$1vh' },
  { value: /([\d.]+)lh\b/g, known: 'height: 1lh', older: 'calc($1 * 1.4em)' },
];

/** Writes beside each such style what older browsers show instead. */
export const stylesForOlder: StylePlugins = [
  {
    postcssPlugin: 'styles-for-older',
    Once(styles, { AtRule }) {
      styles.walkDecls((style) => {
        const rule = style.parent;
        for (const { value, known, older } of newer) {
          const replaced = style.value.replace(value, older as string);
          if (replaced === style.value || rule?.type !== 'rule') continue;
          const instead = rule.clone({ nodes: [style.clone({ value: replaced })] });
          rule.after(new AtRule({ name: 'supports', params: `not (${known})`, nodes: [instead] }));
        }
      });
    },
  },
];
