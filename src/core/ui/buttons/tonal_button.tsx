import { Button, type ButtonProps } from './button';

/** An action that stands in the middle of a page, several of which may be seen at once. */
export const TonalButton = (props: ButtonProps) => <Button look="tonal" {...props} />;
