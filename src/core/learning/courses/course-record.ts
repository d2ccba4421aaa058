/** The server gives an id as a number or as its text. */
export type Id = number | string;

export interface TopicRecord {
  Topic_ID: Id;
  /** 0 for a topic that lies in no other. */
  ParentID: Id;
  Topic_Name: string;
  Topic_Description?: string | null;
  /** 1 when courses lie in the topic itself. */
  IsContentAvailable: number;
  /** 1 when further topics lie in it. */
  IsParent: number;
  courseCreateDate?: string;
}

/** How many learners gave each rating. The server writes the keys in this order. */
export interface AllRatings {
  courseID: Id;
  rating_5: number;
  rating_4: number;
  rating_3: number;
  rating_2: number;
  rating_1: number;
}

/** A course as the server lists it, with the learner's standing; one row for each of its topics. */
export interface CourseRecord {
  id: Id;
  topicId: Id;
  name: string;
  description?: string | null;
  thumbnailURL?: string | null;
  /** "SCORM Course", "Video Course" and so on. */
  type: string;
  /** "Beginner", "Intermediate" or "Advanced". */
  courseLevel: string;
  /** "NOTSTARTED", "In Progress" or "Completed". */
  courseStatus: string;
  /** "dd/mm/yyyy". */
  courseStartDate?: string | null;
  /** Sorts as text. */
  courseCreateDate?: string | null;
  CourseExpiredOn?: string | null;
  /** "yes" or "no". */
  IsCourseExpired: string;
  /** "YES" or "NO". */
  IsEnrolled?: string;
  /** The learner's paths that lead through it, with commas between them. */
  LearningPathIDs?: string | null;
  /** "-" when there is none. */
  Score?: string | number | null;
  lastAccessedDate?: string | null;
  CourseCompletionDate?: string | null;
  /** "hh:mm:ss". */
  Total_AccessTime?: string | null;

  /** The tests before and after it. 0, or no name, when there is none. */
  Pre_Assestment_ID?: Id | null;
  PreAssessmentName?: string | null;
  PreAssessmentstatus?: string | null;
  /** "Launch" when it can be taken. */
  PreAssess_Availibility?: string | null;
  Post_Assestment_ID?: Id | null;
  PostAssessmentName?: string | null;
  PostAssessmentStatus?: string | null;
  PostAssess_Availibility?: string | null;

  /** Planned minutes. */
  Course_Time?: number | string | null;
  Course_Width?: number | string | null;
  Course_Height?: number | string | null;
  /** "Landscape", "Portrait" or free. */
  CourseOrientations?: string | null;
  /** The folder of an interactive course, and its page to start with. */
  launchURL?: string | null;
  courseStartFile?: string | null;
  /** These four come as host and path, without a scheme. */
  downloadURL?: string | null;
  assessmentDownloadURL?: string | null;
  pre_assessmentLaunchURL?: string | null;
  post_assessmentLaunchURL?: string | null;

  /** Whether a certificate is given for the course, as a word, a number or a truth value, if at all. */
  IsCertificate?: string | number | boolean | null;
  /** The course's feedback form. */
  FF_ID?: Id | null;
  /** The learner's own; 0 for none. */
  rating?: number | string | null;
  avgRating?: number | string | null;
  allRatings?: AllRatings | null;
}

export interface CourseData {
  topics: TopicRecord[];
  courses: CourseRecord[];
}
