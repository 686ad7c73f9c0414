import { Button, type ButtonProps } from './button';

/** A small action in a row, a notice or a dialog. */
export const TextButton = (props: ButtonProps) => <Button look="text" {...props} />;
