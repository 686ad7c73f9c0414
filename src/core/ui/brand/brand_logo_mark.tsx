import mark from '../../../../assets/branding/logo_mark.svg';

export const BrandLogoMark = ({ size }: { size: number }) => (
  <img src={mark} width={size} height={size} alt="Tuvela RDC" />
);
