import { Button, type ButtonProps } from './button';

/** A second way beside the primary button. */
export const OutlinedButton = (props: ButtonProps) => <Button look="outlined" {...props} />;
