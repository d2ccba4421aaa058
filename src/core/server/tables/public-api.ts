/**
 * The paths of what everybody may see, and those of `LearningClient`. They stand apart from the others, so
 * that a stranger's first page stays light.
 */
export const publicApi = {
  getCourseCategory: 'v2/Shared/GetCourseCategory',
  mostViewed: 'v1/Home/MostViewed',
  ContentType: 'Admin/V2/Shared/ContentType',
  b2cinvestorlearningpath: 'v1/Home/GetLearningPathListWithoutLogin',
  getGlobalSearchVisibleInCatalogue: 'v1/GlobalSearch/ObjectsVisibleInCatalogue',
  objectParameterData: 'v2/Shared/ObjectParameterData',
  catalogueListWithTopic: 'v1/Catalogue/CatalogueListWithTopic',
  lpStatus: 'v1/LearningPath/Status',
  getUserTestimonials: 'v1/User/GetUserTestimonials',
} as const;
