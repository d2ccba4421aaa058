export { certificateOf, type CertificateRow } from './achievement';
export { AchievementCardComponent } from './achievement-card.component';
