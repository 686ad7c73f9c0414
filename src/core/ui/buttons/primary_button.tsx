import { Button, type ButtonProps } from './button';

/** What a page is there for; as wide as the column it stands in. */
export const PrimaryButton = (props: ButtonProps) => <Button look="primary" {...props} />;
